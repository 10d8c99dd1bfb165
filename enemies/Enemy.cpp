#include "enemies/Enemy.h"

#include "core/NormalPlayerController.h"

DESCRIBE(Enemy, Component, FIELDS(), METHODS())

void Enemy::Created() {
    playerController_controller = Get<NormalPlayerController>();
    if (playerController_controller) playerController_controller->enemy_config = this;
}
