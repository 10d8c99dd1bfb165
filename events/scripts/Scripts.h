#pragma once

void RegisterScripts();
