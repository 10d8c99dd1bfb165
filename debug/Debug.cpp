/*
 * Hands each component type of the debug tools to RegisterTypes by name, so a new tool has to join
 * one of the lists here, with its header included above.
 */
#include "debug/Debug.h"

#include "debug/DialogsTestSceneController.h"
#include "debug/EnableCheats.h"
#include "debug/InGameDebugConsole.h"
#include "debug/OnlineTestTools.h"
#include "debug/TestTools.h"

void RegisterDebug() {
    RegisterTypes<DialogsTestSceneController>();
    RegisterTypes<ChooseCharacterTest, NetworkGUII, NetworkPlay>();
    RegisterTypes<EnableCheats, InGameDebugConsole, Life, InitTest, ForceDamage, ExecuteActions, UITest,
                  GenericConsoleSceneRestart, ControllerViewer, DestroyObjects, FollowPosition, InputTest,
                  FrameEater, MemoryAnalyser, MonkeyTester, DrawCollider>();
}
