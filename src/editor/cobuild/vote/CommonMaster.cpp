/*
 * Fills a card with a work, its score and its author, and colours it by the outcome of a vote.
 * DownLoad first takes away the mark of the last vote, so the same card can serve pair after pair.
 * Loading is the state behind waiting: IsLoading reads it and EndWait hides it.
 */
#include "editor/cobuild/vote/CommonMaster.h"

#include "engine/controls/Progress.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "media/album/FilmScreen.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(CommonMaster, Behaviour,
         FIELDS(bg, headPhoto, Photo, image, username, score, star, Loading), METHODS(Onclick))

void CommonMaster::DownLoad(PkType kind, const Shared<PkList>& entry) {
    Free();
    Photo->SetFit(kind == PkType::Mould ? engine::PictureFit::Inside : engine::PictureFit::Cover);
    if (kind == PkType::Video) {
        image->ShowFilm(entry->Media(kind), entry->video_url_show);
        image->Repeat();
        image->Btn_VideoPlay();
    } else {
        image->ShowPhoto(entry->Media(kind), DownType::Texture);
    }
    // With nothing to fetch, no arrival could end the wait.
    if (entry->Media(kind).empty())
        EndWait();
    SendScore(entry->Score(kind));
    // An empty author overwrites the name and head of the card's previous work.
    auto author = entry->master ? entry->master : Create<MasterData>();
    username->SetText(engine::PeersText(author->nickname));
    PictureLoader::ShowHead(headPhoto, author->avatar, author->user_id);
}

bool CommonMaster::IsLoading() const { return Loading->IsSwitchedOn(); }
void CommonMaster::EndWait() { Loading->SetActive(false); }
void CommonMaster::Stop() { image->Stop(); }

void CommonMaster::SendScore(const std::string& text) {
    constexpr float most = 5;
    score->SetText(text);
    // A score of "4.5" fills 0.9 of the star; "7" stops at 1.
    star->SetValue(std::clamp(engine::ToFloat(text) / most, 0.f, 1.f));
}

void CommonMaster::Tint(Colour colour, float alpha) {
    // A tint still running would otherwise go on pulling towards its old colour.
    engine::KillTweens(bg);
    engine::TweenTo(*bg, &engine::Visual::Colour, &engine::Visual::SetColour, colour, 0.2f);
    image->ThisNode().GetOrAdd<engine::CanvasGroup>()->FadeTo(alpha, 0.1f);
}
void CommonMaster::SelectSucceed(bool isChosen) {
    Tint(engine::Theme::Current().colours[isChosen ? "coin" : "night_raised"], isChosen ? 1 : 0.3f);
}
void CommonMaster::Free() { Tint(Colour::White, 1); }
