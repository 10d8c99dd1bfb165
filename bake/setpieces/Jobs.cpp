/*
 * Pairs each set piece's sheet with the paths it is made from and the function that paints it; the
 * van's bake reads the cast's files, so its paths go through WithCast.
 */
#include "bake/Jobs.h"

#include "bake/setpieces/SetPieces.h"

std::vector<Job> SetPieceJobs() {
    return {
        {"setpieces/bomb.sheet", {"bake/setpieces/Bomb.cpp"}, BakeBomb},
        {"setpieces/cashier.sheet", WithCast({"bake/setpieces/Cashier.cpp"}), BakeCashier},
        {"setpieces/lift.sheet", {"bake/setpieces/Lift.cpp"}, BakeLift},
        {"setpieces/tigers.sheet",
         {"bake/setpieces/Tigers.cpp", "content/setpieces/tiger.json", "content/poses"},
         BakeTigers},
        {"setpieces/train.sheet", {"bake/setpieces/Train.cpp"}, BakeTrain},
        {"setpieces/van.sheet", WithCast({"bake/setpieces/Van.cpp"}), BakeVan},
    };
}
