/*
 * Shows what has to be bought for the edited scene. ShowForm opens with the panel hidden,
 * ShowElements sends the used elements and materials to the server, and OnSavePreview makes a row
 * for each entry and reveals the panel. Closing destroys the rows.
 */
#include "editor/publish/saveitemview.h"

#include "commerce/dialog/GoodsCell.h"
#include "config/account/MainAccountData.h"
#include "editor/DecorationManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(SaveItem, Behaviour, FIELDS(picture, Price))
DESCRIBE(saveitemview, MoxForm,
         FIELDS(viewpan, Items, Nothing, Total, item, showtext, showdiamondtext),
         METHODS(ShowElements, OnClickSave, CloseForm))

void SaveItem::Show(const std::string& icon, int coins, int diamonds) {
    PictureLoader::Show(picture, icon, DownType::Texture);
    // Coins win if both are given: 30 coins and 5 diamonds show 30 coins.
    Price->Show(coins > 0 ? coins : diamonds, coins > 0 ? PriceTag::Coins : PriceTag::Diamonds);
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
    // Starts a new round, so that an answer to an earlier request isn't taken for this one.
    costs_.Next();
    auto refused = [this](const Json& refusal) {
        CloseForm(); // without costs it would look as if there were none
        SharedCall::SayRefused(refusal);
    };
    SharedCall::Ask(PROTOCOLS::sceneMineSavePreview,
                    {{"element_ids", scene->getusebuilds()},
                     {"mapping_ids", scene->getusematerials()},
                     {"scene_id", scene->sceneid}},
                    costs_.IfWanted(this, &saveitemview::OnSavePreview), costs_.IfWanted(refused));
}

static void ShowSum(const Ref<engine::Label>& label, int sum) {
    label->SetText(MainAccountData::MoneyNumShow(sum));
    // The label's parent goes with it, so a sum of 0 leaves no empty entry behind.
    label->ThisNode().Parent()->SetActive(sum > 0);
}

void saveitemview::OnSavePreview(const Json& reply) {
    // The form may have been closed while the request was under way.
    if (!Visible())
        return;
    ClearItems();
    viewpan->SetActive(true);
    const Json& preview = reply["save_preview"];
    int price = 0; // of the last one
    auto add = [&](const char* list, const char* icon, const std::string& kind) {
        for (const Json& entry : preview[list].Items()) {
            auto copy = item->ThisNode().Copy(item->ThisNode().Parent());
            copy->SetActive(true);
            showitems.push_back(copy->Get<SaveItem>());
            const int coins = entry[kind + "_jb"].AsInt(), diamonds = entry[kind + "_zs"].AsInt();
            price = coins > 0 ? coins : diamonds;
            showitems.back()->Show(entry[icon].AsText(), coins, diamonds);
        }
    };
    add("buy_element_list", "model_icon", "element");
    add("buy_mapping_list", "mapping_icon", "mapping");
    Items->SetActive(!showitems.empty());
    Nothing->SetActive(showitems.empty());
    const int coins = preview["use_jb"].AsInt(), diamonds = preview["use_zs"].AsInt();
    ShowSum(showtext, coins);
    ShowSum(showdiamondtext, diamonds);
    // A single row that already shows the whole sum needs no total. One item for 30 coins hides
    // it, while two items for 30 and 20 show 50.
    const bool isSaid = showitems.size() == 1 && price == coins + diamonds;
    Total->SetActive(coins + diamonds > 0 && !isSaid);
}

void saveitemview::ClearItems() {
    // The list is emptied first, and rows that are already gone are skipped.
    for (const auto& shown : std::exchange(showitems, {}))
        if (shown)
            Destroy(&shown->ThisNode());
}
