// The scenes and templates of content/, with what each takes over from the template it names.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace Content {
// Reads every scene and template below the folder; throws a ContentError that lists all broken files.
void Open(const std::string& folder);
void AddTemplate(const std::string& name, const std::string& json);  // tests and tools
void AddScene(const std::string& name, const std::string& json);
void AddData(const std::string& name, const std::string& json);
void AddSceneFile(const std::string& file);  // from outside the folder; the file is its name

bool HasScene(const std::string& name);
bool HasTemplate(const std::string& name);
std::vector<std::string> SceneNames();
std::vector<std::string> TemplateNames();
const nlohmann::json& SceneData(const std::string& name);  // templates filled in
const nlohmann::json& TemplateData(const std::string& name);

// Any other file below the folder, "data/screens", as it stands.
const nlohmann::json& Data(std::string_view name);
bool HasData(const std::string& name);
}  // namespace Content
