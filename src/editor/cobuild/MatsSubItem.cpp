/*
 * Lets the user try on an offered paint and buy it. Try notes the tap and the preview and fetches
 * the material, which is put on only if no other paint was tapped meanwhile. Buy sends the order,
 * and OutlineSetData hears of its success.
 */
#include "editor/cobuild/MatsSubItem.h"

#include "assets/download/Fetch.h"
#include "editor/cobuild/DecorTypeMatsScrollList.h"
#include "editor/cobuild/MatInfo.h"
#include "editor/cobuild/OutlineSetData.h"
#include "engine/controls/Button.h"
#include "engine/gfx/Material.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(MatsSubItem, MatItem, FIELDS(Buy_BG, Loding_BG), METHODS(Try, Buy))

static PerWorld<Shared<MatInfo>> tapped; // the last tap counts, whichever paint comes first

void MatsSubItem::Show(const Shared<MatInfo>& itemData) {
    SetItemData(itemData);
    Loading(false);
    Refresh();
}

void MatsSubItem::Loading(bool isplay) { Loding_BG->SetActive(isplay); }

// Only the paint that the user tries on has the button to buy it.
void MatsSubItem::Refresh() {
    StartHave();
    Buy_BG->ThisNode().SetActive(!matInfo->haved &&
                                 OutlineSetData::Instance()->PreViewShop(matInfo));
}

void MatsSubItem::Try() {
    *tapped = matInfo;
    // Noted before Renew, whose cells ask PreViewShop about it: the button to buy thus moves here
    // from the paint tried before.
    OutlineSetData::Instance()->AddPreview(matInfo);
    DecorTypeMatsScrollList::Instance()->Renew();
    Loading(true);
    auto loaded = [this, info = matInfo](const Ref<engine::Material>& material) {
        // The cell may show another paint by now, whose loading sign must stay.
        if (matInfo == info)
            Loading(false);
        if (!material)
            Toast("加载失败");
        else if (*tapped == info)
            OutlineSetData::Instance()->SelectIndexMat(info, material);
    };
    FetchMaterial(matInfo->mapping_url, {this, loaded});
}

// No paint equals null, so a material that arrives later is not put on.
void MatsSubItem::GiveUp() { *tapped = nullptr; }

void MatsSubItem::Buy() {
    auto done = [this, info = matInfo](const Json& reply) { OnBought(info, reply); };
    // A failure may also mean that no answer came, which leaves open whether the order went
    // through, so the server is asked. The id is copied because the cell may change its paint
    // meanwhile.
    auto failed = [id = std::string(matInfo->mapping_id)](const Json&) {
        OutlineSetData::Instance()->AskIfBought(id, {});
    };
    matInfo->Buy({this, done}, {this, failed});
}

void MatsSubItem::OnBought(const Shared<MatInfo>& info, const Json& reply) {
    Toast("购买成功");
    OutlineSetData::Instance()->AddBought(info->mapping_id);
    DecorTypeMatsScrollList::Instance()->AddBugEvent(reply["cjb"].AsInt(), reply["czs"].AsInt());
}
