/*
 * Fills one entry of a ranking and passes taps on to the RankListScrollView above it. The same
 * item is filled again with other entries, so SetItemData also resets what an earlier one left
 * behind. It keeps the entry in rankView, from which both tap methods work.
 */
#include "social/rankings/RankItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "social/rankings/RankListScrollView.h"
#include "social/rankings/RankView.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(RankItem, Behaviour, FIELDS(Entry, Head, Place, Name, Score, Plays, Film),
         METHODS(OpenEntry, OpenPerson))

using engine::PictureFit;

void RankItem::SetItemData(const Shared<RankView>& entry) {
    rankView = entry;
    // Null or an entry without a master is an empty place; the entry is read only where this
    // holds.
    bool isThere = entry && entry->master;
    // The text comes as a function, so that it isn't worked out for an empty place or a label that
    // the template lacks.
    auto write = [&](const Ref<engine::Label>& label, const auto& text) {
        if (label)
            label->SetText(isThere ? text() : "");
    };
    write(Place, [&] { return entry->ranking > 0 ? ToText(entry->ranking) : "–"; });
    write(Name, [&] { return engine::PeersText(entry->master->nickname); });
    write(Score, [&] { return ToText(entry->scene_score); });
    write(Plays, [&] { return Translated("{0}次参与", {ToText(entry->scene_renci)}); });

    engine::Fill mood =
        engine::Theme::Current().MoodOf(isThere ? engine::ToLong(entry->master->user_id) : 0);
    if (Head) {
        Head->SetFill(mood);
        PictureLoader::ShowHead(Head, isThere ? std::string(entry->master->avatar) : "");
    }
    if (!Entry)
        return;
    Entry->SetFill(mood);
    if (Film)
        Film->SetActive(isThere && entry->type_id == RankView::Video);
    if (isThere) {
        Entry->SetFit(entry->type_id == RankView::Mould ? PictureFit::Inside : PictureFit::Cover);
        // The template's own radius is saved before the first change, so an item that showed a
        // room gets it back when it shows a film or a look.
        if (!shape_)
            shape_ = Entry->Radius();
        Entry->SetRadius(entry->type_id == RankView::Scene ? engine::Radius("door") : *shape_);
    }
    PictureLoader::Show(Entry, isThere ? entry->Picture() : "",
                        isThere && entry->type_id == RankView::Video ? DownType::Album
                                                                     : DownType::Texture);
}

void RankItem::OpenEntry() {
    if (rankView && rankView->ranking > 0) // 0: no part in it, so nothing to show
        ThisNode().GetAbove<RankListScrollView>()->ShowLarge(rankView);
}
void RankItem::OpenPerson() {
    // Needs no ranking, unlike OpenEntry, so the head also works for a user who has no place.
    if (rankView && rankView->master)
        ThisNode().GetAbove<RankListScrollView>()->OpenPerson(rankView->master->user_id);
}
