#include "editor/publish/saveitemview.h"

#include "config/account/MainAccountData.h"
#include "editor/DecorationManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(SaveItem, Behaviour, FIELDS(picture, mnum))
DESCRIBE(saveitemview, MoxForm,
         FIELDS(viewpan, Items, Nothing, Total, item, showtext, showdiamondtext),
         METHODS(ShowElements, OnClickSave, CloseForm))

void SaveItem::Show(const std::string& icon, int coins) {
    PictureLoader::Show(picture, icon, DownType::Texture);
    mnum->SetText(MainAccountData::MoneyNumShow(coins));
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

static void ShowSum(const Ref<engine::Label>& label, int sum) {
    label->SetText(MainAccountData::MoneyNumShow(sum));
    label->ThisNode().Parent()->SetActive(sum > 0);
}

void saveitemview::OnSavePreview(const Json& reply) {
    if (!Visible())
        return;
    ClearItems();
    viewpan->SetActive(true);
    const Json& preview = reply["save_preview"];
    int price = 0; // of the last one
    auto add = [&](const char* list, const char* icon, const char* coins) {
        for (const Json& entry : preview[list].Items()) {
            auto copy = item->ThisNode().Copy(item->ThisNode().Parent());
            copy->SetActive(true);
            showitems.push_back(copy->Get<SaveItem>());
            price = entry[coins].AsInt();
            showitems.back()->Show(entry[icon].AsText(), price);
        }
    };
    add("buy_element_list", "model_icon", "element_jb");
    add("buy_mapping_list", "mapping_icon", "mapping_jb");
    Items->SetActive(!showitems.empty());
    Nothing->SetActive(showitems.empty());
    const int coins = preview["use_jb"].AsInt(), diamonds = preview["use_zs"].AsInt();
    const bool isSaid = showitems.size() == 1 && price == coins;
    ShowSum(showtext, isSaid ? 0 : coins);
    ShowSum(showdiamondtext, diamonds);
    Total->SetActive((coins > 0 && !isSaid) || diamonds > 0);
}

void saveitemview::ClearItems() {
    for (const auto& shown : std::exchange(showitems, {}))
        if (shown)
            Destroy(&shown->ThisNode());
}
