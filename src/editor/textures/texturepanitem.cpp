/*
 * Names a group and adds a copy of the hidden cell for each surface. Earlier cells aren't removed,
 * so InitDatas is meant for a fresh panel, as TextureForm makes them.
 */
#include "editor/textures/texturepanitem.h"

#include "config/language/MultipleLanguageManager.h"
#include "editor/textures/textureitem.h"
#include "engine/ui/Label.h"

DESCRIBE(texturepanitem, Behaviour, FIELDS(mtxt, layout, cell))

void texturepanitem::InitDatas(const Ref<BuildObject>& build, int index, const std::string& name,
                               const List<Shared<texturedata>>& datas) {
    ShowTranslated(mtxt, name);
    cell->ThisNode().SetActive(false);
    for (const auto& data : datas) {
        auto item = cell->ThisNode().Copy(layout);
        item->SetActive(true);
        item->Get<textureitem>()->SetData(build, index, data);
    }
}
