// What moves by itself in the background. Each call adds a clip of the given name.
#pragma once

#include "bake/draw/Paint.h"
#include "bake/sheet/PictureSheet.h"

void AddSteam(PictureSheet& sheet, const std::string& name, const Color& color, double size = 1);
void AddFireflies(PictureSheet& sheet, const std::string& name, const Color& color);
void AddDrip(PictureSheet& sheet, const std::string& name, const Color& color);  // rings on a puddle
void AddBeacon(PictureSheet& sheet, const std::string& name, const Color& color);
void AddFlag(PictureSheet& sheet, const std::string& name, const Color& cloth,
             const Color& stripe);  // from its pole
void AddCat(PictureSheet& sheet, const std::string& name, const Color& fur);
void AddBird(PictureSheet& sheet, const std::string& name, const Color& body, const Color& wing);  // pecks
