#include "core/attack/CharUpgradeInfo.h"

#include <nlohmann/json.hpp>

#include "engine/object/Content.h"

CharUpgradeInfo CharUpgradeInfo::Of(int characterID) {
    const nlohmann::json& table = Content::Data("data/upgrades");
    const auto patterns = table.at("fighters").find(std::to_string(characterID));
    CharUpgradeInfo info;
    if (patterns == table.at("fighters").end()) return info;
    for (size_t move = 0; move < info.m_info.size(); ++move)
        table.at("patterns").at(patterns->at(move).get<std::string>()).get_to(info.m_info[move].levels);
    return info;
}
