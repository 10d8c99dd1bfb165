#include "localization/LocalizedTextMesh.h"

#include "engine/object/Read.h"
#include "engine/sprite/TextMesh.h"
#include "localization/LocalizationTool.h"

DESCRIBE(LocalizedTextMesh, Component, FIELDS(referenceID, scaleAdjust), METHODS(RefreshString))

void LocalizedTextMesh::RefreshString() {
    TextMesh* mesh = Get<TextMesh>();
    if (referenceID < 0 || !mesh) return;
    const std::string* text = LocalizationTool::FindText(uint32_t(referenceID));
    mesh->text = text ? *text : "#MISSING_ID_" + std::to_string(referenceID);
    float scale = scaleAdjust[size_t(LocalizationTool::CurrentLanguage())];
    Host().SetLocalScale({scale, scale});
}
