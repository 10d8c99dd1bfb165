#include "bake/stages/moss_park/MossPark.h"

void BakeMossPark(const std::filesystem::path& output) {
    using namespace moss_park;
    StageSheet sheet;
    for (auto add :
         {AddBackdrop, AddGround, AddStation, AddGarden, AddPavilions, AddWood, AddPond, AddAnimals})
        add(sheet);
    sheet.Write(output);
}
