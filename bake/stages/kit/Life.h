// What moves by itself in the background. Each call adds a clip of the given name.
#pragma once

#include "bake/draw/Kit.h"
#include "bake/stages/kit/StageSheet.h"

void AddSteam(StageSheet& sheet, const std::string& name, const Color& color, double size = 1);
void AddFireflies(StageSheet& sheet, const std::string& name, const Color& color);
void AddDrip(StageSheet& sheet, const std::string& name, const Color& color);  // rings on a puddle
void AddBeacon(StageSheet& sheet, const std::string& name, const Color& color);
void AddFlag(StageSheet& sheet, const std::string& name, const Color& cloth,
             const Color& stripe);  // from its pole
void AddCat(StageSheet& sheet, const std::string& name, const Color& fur);
void AddBird(StageSheet& sheet, const std::string& name, const Color& body, const Color& wing);  // pecks
