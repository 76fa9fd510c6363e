/*
 * Offers looks from one of two catalogues: typtShow 0 picks the shared one, other values the
 * user's own. Each catalogue keeps its own entries and loaded flag, so a reply for one leaves the
 * other as it was. Both buttons lead to the offered list, which then begins anew.
 */
#include "editor/components/libraries/NPCListUI.h"

#include "config/language/MultipleLanguageManager.h"
#include "net/http/SharedCall.h"
#include "social/settings/SystemProxy.h"

DESCRIBE(NPCListUI, LibraryPanel)

void NPCListUI::ButDefault() {
    LibraryPanel::ButDefault();
    ShowLooks();
}
void NPCListUI::ButReal() {
    LibraryPanel::ButReal();
    ShowLooks();
}
void NPCListUI::ShowLooks() {
    ShowTab(Offered);
    BeginAnew();
}

void NPCListUI::Load(const Callback<bool>& done) {
    // Fixed when asking, so that the reply lands in the catalogue it was meant for even if
    // typtShow has changed meanwhile.
    bool isOwn = typtShow != 0;
    auto take = [=, this](List<Shared<GETMouldData>> looks) {
        if (isOwn) {
            // Numbers are given after sorting, so names count up from the highest mould_status.
            std::ranges::sort(looks, std::greater(),
                              [](const auto& look) { return engine::ToInt(look->mould_status); });
            for (std::size_t i = 0; i < looks.size(); ++i)
                looks[i]->mould_name = Translated("未命名") + " " + ToText(i + 1);
        }
        (isOwn ? MyConfigMould : SystemConfigMould) = {looks, true};
        done(true);
    };
    SharedCall::Ask(
        isOwn ? PROTOCOLS::mouldUser : PROTOCOLS::sceneElementMould, {},
        SharedCall::Read(isOwn ? "mould_list" : "mould",
                         Callback<List<Shared<GETMouldData>>>(this, take)),
        [done](const Json&) { done(false); }, Asking::Quiet);
}

Library::Look NPCListUI::LookOf(const GETMouldData& look) const {
    return {look.mould_name, look.mould_icon};
}
