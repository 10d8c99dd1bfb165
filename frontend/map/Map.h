#pragma once

void RegisterMap();
