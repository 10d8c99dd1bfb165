#pragma once

// Games of the same one can play together, and a server admits only its own.
constexpr const char* ONLINE_VERSION = "1.0";
