#pragma once

void RegisterEnemies();
