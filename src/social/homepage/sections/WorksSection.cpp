/*
 * Shows what somebody has made of one WorkKind, three WorkCells to a row. Ask picks the path and
 * the field names for kind from sources, copies the reply into works_ and marks the list complete,
 * as one answer brings everything. ShowRow then hands each cell its Work, and the cell decides by
 * kind which picture to load.
 */
#include "social/homepage/sections/WorksSection.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/base/Numbers.h"
#include "engine/controls/ListRow.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "net/http/SharedCall.h"
#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(WorksSection, GrowingList, FIELDS(kind))
DESCRIBE(WorkCell, Behaviour, FIELDS(Icon, Thing, WorkName))

// Where each kind is, and what its fields are called.
struct Source {
    const char *path, *list, *id, *name, *icon;
};
// Indexed by int(kind), so the order must be that of WorkKind: Shows, Clothes, Actions.
static constexpr Source sources[] = {
    {PROTOCOLS::user_userShow, "show_list", "show_id", "", "album_url_show"},
    {PROTOCOLS::user_userCloth, "cloth_list", "element_id", "model_name", "model_icon"},
    {PROTOCOLS::useractionlist, "action_list", "action_id", "action_name", "action_icon"}};

void WorksSection::Ask(const Callback<bool>& done) {
    const Source& from = sources[int(kind)];
    auto take = [=, this](const Json& reply) {
        for (const Json& work : reply[from.list].Items())
            works_.push_back(
                {work[from.id].AsText(), work[from.name].AsText(), work[from.icon].AsText()});
        isComplete_ = true;
        done(true);
    };
    SharedCall::Form form{{"uid", ThisNode().GetAbove<UIFriendsHomePage_ShowList>()->UserId()}};
    // Replaces the whole form, so uid isn't sent and the request is the same on everybody's page.
    if (kind == WorkKind::Actions)
        form = {{"action_type_id", 1}}; // moves for every day, which all people have
    SharedCall::Ask(
        from.path, form, Callback<Json>(this, take), [=](const Json&) { done(false); },
        Asking::Quiet);
}

void WorksSection::ShowRow(const Ref<engine::ListRow>& row, int index) {
    // Row 2 starts at work 6. With 8 works, Count gives (8 + 2) / 3 = 3 rows; the last fills two
    // cells and switches the third off.
    auto work = std::size_t(index) * 3;
    for (const auto& cell : row->ThisNode().GetAllBelow<WorkCell>(Inactive::Include)) {
        cell->ThisNode().SetActive(work < works_.size());
        if (work < works_.size())
            cell->Show(works_[work++], kind);
    }
}

void WorkCell::Show(const Work& work, WorkKind kind) {
    Icon->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(work.id)));
    if (kind == WorkKind::Shows)
        PictureLoader::Show(Icon, work.icon, DownType::Album);
    else
        PictureLoader::Show(Thing, work.icon, DownType::Texture);
    ShowTranslated(WorkName, engine::PeersText(work.name));
}
