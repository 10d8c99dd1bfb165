// The kinds of step that a cutscene may take, by family.
#pragma once

void RegisterFlowActions();
void RegisterGameActions();
void RegisterDialogActions();
void RegisterLeavingActions();
void RegisterSoundActions();
void RegisterCharacterActions();
void RegisterCameraActions();
void RegisterObjectActions();
void RegisterAnimationActions();
