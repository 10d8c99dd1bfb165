#pragma once

void RegisterMenuWidgets();
