#include "ugc/create/UgcVideoView.h"

#include "animaker/UIAnMakerControl.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/ListRow.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "media/VideoPlayData.h"
#include "proto/records/RecommendVideoData.h"
#include "ugc/cloth/UICreateClothProxy.h"
#include "ugc/create/UgcCreateForm.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(UgcVideoView, MoxForm, METHODS(Create))
DESCRIBE(UgcVideoCell, Behaviour, FIELDS(videoicon, head, lovecount, name, desc), METHODS(OnClick))
DESCRIBE(UgcVideoList, GrowingList)

// -- The tab -------------------------------------------------------------------------------------------------------

void UgcVideoView::OpenForm() {
    MoxForm::OpenForm();
    ThisNode().GetBelow<UgcVideoList>()->OpenList();
}

void UgcVideoView::Create() { UIAnMakerControl::Load(&AnimatorToVideo, &VideoToAnimator, "", ""); }

void UgcVideoView::VideoToAnimator() {
    for (auto page : {EnumUIView::UgcCreateView, EnumUIView::HomeView})
        if (auto view = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(page))
            view->Hide();
}

void UgcVideoView::AnimatorToVideo() {
    if (auto bar = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::HomeView))
        bar->Show();
    Watcher::Dispatch(MoxEventType::OPEN_GUCCREATE_VIEW_ARGS, int(UgcTab::Videos));
}

// -- A show --------------------------------------------------------------------------------------------------------

void UgcVideoCell::Show(const Shared<RecommendVideoData>& show) {
    data = show;
    PictureLoader::Show(videoicon, show->album_url_show, DownType::Album);
    ConstantUtils::SetLargeNumber(lovecount, show->star_num);
    const std::string topic =
        show->topic_name.empty() ? "" : "#" + std::string(show->topic_name) + "  ";
    desc->SetText(engine::PeersText(topic + std::string(show->content)));
    head->ThisNode().SetActive(bool(show->master));
    if (!show->master)
        return name->SetText("");
    PictureLoader::ShowHead(head, show->master->avatar);
    name->SetText(engine::PeersText(show->master->nickname));
}

void UgcVideoCell::OnClick() {
    auto film = Create<VideoPlayData>();
    film->startTex = videoicon->Texture();
    film->url = data->album_url;
    film->showid = data->show_id;
    film->uid = data->master ? data->master->user_id : Text();
    film->backAction = &UgcVideoView::AnimatorToVideo;
    film->inAction = &UgcVideoView::VideoToAnimator;
    FeatureDoor::Open(GameCustomEvent::OPEN_VIDEO_VIEW, film);
}

// -- All of them ---------------------------------------------------------------------------------------------------

void UgcVideoList::OpenList() {
    pages_ = {};
    Restart();
}

void UgcVideoList::Ask(const Callback<bool>& done) {
    constexpr int pageLength = 10;
    const Callback<List<Shared<RecommendVideoData>>> take(this, [=, this](const auto& shows) {
        constexpr int unknown = std::numeric_limits<int>::max();
        const int total = int(shows.size()) < pageLength ? 0 : unknown;
        pages_.Add(shows, total, &RecommendVideoData::show_id);
        done(true);
    });
    UICreateClothProxy::Get()->GetShowRecommend(
        IfWanted(take), pages_.page + 1, pageLength,
        IfWanted(Callback<Json>([done](const Json&) { done(false); })));
}

void UgcVideoList::ShowRow(const Ref<engine::ListRow>& row, int index) {
    auto show = std::size_t(index) * 2;
    for (const auto& cell : row->ThisNode().GetAllBelow<UgcVideoCell>(Inactive::Include)) {
        cell->ThisNode().SetActive(show < pages_.rows.size());
        if (show < pages_.rows.size())
            cell->Show(pages_.rows[show++]);
    }
}
