// Whether the monitor goes to sleep when the system wants it to.
#pragma once

void AllowMonitorSleep(bool allow);
