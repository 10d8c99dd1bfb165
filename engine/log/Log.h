// Lines for players' reports and developers. Any thread may write them.
#pragma once

#include <functional>
#include <string>

namespace Log {
enum class Type { Error, Assert, Warning, Log, Exception };
using Listener = std::function<void(Type type, const std::string& text)>;

void Info(const std::string& text);
void Warning(const std::string& text);
void Error(const std::string& text);
void Write(Type type, const std::string& text);
std::string StackTrace();         // of the caller, a line for each call; addr2line makes names of them
std::string Number(float value);  // as people write it: 100, 0.5

// Called on the thread that writes, without any lock held. Returns a number to remove it by.
int AddListener(Listener listener);
void RemoveListener(int number);
}  // namespace Log
