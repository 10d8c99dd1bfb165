#pragma once

void RegisterLoading();
