#pragma once

void RegisterOpening();
