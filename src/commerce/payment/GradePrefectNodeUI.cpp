/*
 * Leads the user through pairs of pictures and asks for the coins after the last one. Open keeps
 * the posts and shows pair 0; a tap sends the choice, and its answer starts the fade to the next
 * pair. `isSelevting` blocks further taps from the choice until GradeIndex has put up the new
 * pair.
 */
#include "commerce/payment/GradePrefectNodeUI.h"

#include "assets/download/DownLoadController.h"
#include "commerce/payment/PayMoneyProxy.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/scene/Resting.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/Halves.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(GradePrefectNodeUI, PaymentMoneyNodeUIBase, FIELDS(Count, Pair, photos, marks),
         METHODS(SelectData))

void GradePrefectNodeUI::Open(const Json& reply) {
    PaymentMoneyNodeUIBase::Open(reply);
    posts_ = reply["list"];
    Halves::Place(*marks[0]->Parent(), *marks[1]->Parent());
    GradeIndex(0);
}

void GradePrefectNodeUI::Close() {
    // Before the posts go: a waiting IENext would find 0 pairs, take the round for finished and
    // ask for the coins.
    StopAllRoutines();
    posts_ = {};
    PaymentMoneyNodeUIBase::Close();
}

void GradePrefectNodeUI::GradeIndex(int index) {
    indexPhoto = index;
    isSelevting = false;
    // With 10 posts there are 5 pairs: index 4 shows posts 8 and 9, and index 5 ends the round.
    if (index >= Pairs()) {
        PayMoneyProxy::CommentCircleJb();
        return Close();
    }
    ShowTranslated(Count, "{0}/{1}", {ToText(index + 1), ToText(Pairs())});
    auto address = [&](int i) { return posts_[std::size_t(i)]["album_url_show"].AsText(); };
    for (int i = 0; i < 2; ++i) {
        marks[std::size_t(i)]->SetActive(false);
        PictureLoader::Show(photos[std::size_t(i)], address(2 * index + i), DownType::Album);
        if (index + 1 < Pairs()) // fetches the next pair ahead
            DownLoadController::GetInstance()->TextureDown(address(2 * index + 2 + i), {},
                                                           DownType::Album);
    }
    Pair->FadeTo(1, 0.2f);
}

void GradePrefectNodeUI::SelectData(int type) {
    if (std::exchange(isSelevting, true))
        return;
    marks[std::size_t(type)]->SetActive(true);
    // Posts lie in pairs, so the lower picture of pair 2 is post 2 * 2 + 1 = 5.
    PayMoneyProxy::CirclePostComment(posts_[std::size_t(2 * indexPhoto + type)]["post_id"].AsText(),
                                     {this, [this, next = indexPhoto + 1] {
                                          if (isSelevting && next == indexPhoto + 1 &&
                                              Pairs() > 0) // it may have been closed
                                              StartRoutine(engine::Resting(IENext(next)));
                                      }});
}

Routine GradePrefectNodeUI::IENext(int index) {
    co_await Seconds(0.3);
    // The mark stays visible for 0.3 seconds first. The pictures change only after the fade of 0.2
    // seconds, and GradeIndex fades the new pair in.
    Pair->FadeTo(0, 0.2f);
    co_await Seconds(0.2);
    GradeIndex(index);
}
