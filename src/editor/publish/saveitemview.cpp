#include "editor/publish/saveitemview.h"

#include "config/account/MainAccountData.h"
#include "editor/DecorationManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(SaveItem, Behaviour, FIELDS(picture, mnum))
DESCRIBE(saveitemview, MoxForm, FIELDS(viewpan, Items, Nothing, item, showtext, showdiamondtext),
         METHODS(ShowElements, OnClickSave, CloseForm))

void SaveItem::Show(const std::string& icon, const std::string& coins) {
    PictureLoader::Show(picture, icon, DownType::Texture);
    mnum->SetText(MainAccountData::MoneyNumShow(engine::ToInt(coins)));
}

void saveitemview::ShowForm(const Any&) {
    OpenForm();
    viewpan->SetActive(false);
}

void saveitemview::CloseForm() {
    HideForm();
    ClearItems();
}

void saveitemview::ShowElements() {
    auto scene = DecorationManager::Instance();
    SharedCall::Ask(PROTOCOLS::sceneMineSavePreview,
                    {{"element_ids", scene->getusebuilds()},
                     {"mapping_ids", scene->getusematerials()},
                     {"scene_id", scene->sceneid}},
                    Callback<Json>(this, &saveitemview::OnSavePreview), &SharedCall::Ignore);
}

void saveitemview::OnSavePreview(const Json& reply) {
    if (!Visible())
        return;
    ClearItems();
    viewpan->SetActive(true);
    const Json& preview = reply["save_preview"];
    auto add = [&](const char* list, const char* icon, const char* coins) {
        for (const Json& entry : preview[list].Items()) {
            auto copy = item->ThisNode().Copy(item->ThisNode().Parent());
            copy->SetActive(true);
            showitems.push_back(copy->Get<SaveItem>());
            showitems.back()->Show(entry[icon].AsText(), entry[coins].AsText());
        }
    };
    add("buy_element_list", "model_icon", "element_jb");
    add("buy_mapping_list", "mapping_icon", "mapping_jb");
    Items->SetActive(!showitems.empty());
    Nothing->SetActive(showitems.empty());
    showtext->SetText(MainAccountData::MoneyNumShow(preview["use_jb"].AsInt()));
    showdiamondtext->SetText(MainAccountData::MoneyNumShow(preview["use_zs"].AsInt()));
}

void saveitemview::ClearItems() {
    for (const auto& shown : std::exchange(showitems, {}))
        if (shown)
            Destroy(&shown->ThisNode());
}
