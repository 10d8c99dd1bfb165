/*
 * Runs the park's eight drawing functions in turn on one sheet, backdrop first.
 */
#include "bake/stages/moss_park/MossPark.h"

namespace moss_park {

void AddStage(PictureSheet& sheet) {
    for (auto add :
         {AddBackdrop, AddGround, AddStation, AddGarden, AddPavilions, AddWood, AddPond, AddAnimals})
        add(sheet);
}

}  // namespace moss_park
