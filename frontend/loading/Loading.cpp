#include "frontend/loading/Loading.h"

#include "frontend/loading/LoadingArtList.h"
#include "frontend/loading/LoadingLevel.h"
#include "frontend/loading/SaveScreen.h"
#include "frontend/loading/TempLoadAsync.h"

void RegisterLoading() {
    RegisterTypes<LoadingArtList, LoadingLevel, SaveScreenController, SaveScreenGUI, SaveWarningDialog,
                  TempLoadAsync>();
}
