#pragma once

void RegisterControls();
