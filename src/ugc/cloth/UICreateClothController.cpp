/*
 * Leads the user from choosing a garment through painting it to keeping or selling it. Model
 * values drive the first part: ClothType sets CurSubType, that sets CurThirdType, and that asks
 * for the list; Cloth starts the entry, which ends in the edit page. There the chosen tools and
 * pictures are handed to PaintManager. CheckUpload must have stored uploadData before Upload runs
 * a chain of callbacks: photo, icon file, request. Finish, Fail and the unanswered case all call
 * EndUpload, which releases isUploading_.
 */
#include "ugc/cloth/UICreateClothController.h"

#include "assets/cache/ResourceUtility.h"
#include "avatar/ScreenShootManager.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/record/MouldReplies.h"
#include "commerce/preview/GoodsLook.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopRecords.h"
#include "config/account/Gender.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"
#include "net/http/Pages.h"
#include "platform/PalluPlatformSDK.h"
#include "room/RoomDoors.h"
#include "scene/document/ElementData.h"
#include "tasks/Deeds.h"
#include "ugc/cloth/ClothUploadTempleData.h"
#include "ugc/cloth/EnumPaintCloth.h"
#include "ugc/cloth/PaintManager.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ugc/cloth/UICreateClothProxy.h"
#include "ugc/cloth/UICreateClothStyleView.h"
#include "ugc/cloth/UICreateClothUploadView.h"
#include "ugc/cloth/UICreateToEditClothView.h"
#include "ugc/cloth/UICreateToSelectClothView.h"
#include "ugc/cloth/UIEditAlbumView.h"
#include "ugc/create/ElementReplies.h"
#include "ugc/create/UgcCreateForm.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UICreateClothController, brask::uikit::BaseController)
DESCRIBE(ClothUploadTempleData, Record,
         FIELDS(is_cell, element_jb, element_zs, sell_num, style_id, tag_id))

using brask::uikit::UIManager;
using VantaClient::UserElementSubTypeData, VantaClient::UserElementThirdTypeData;
using Model = UICreateClothDataModel;

void UICreateClothController::Init() {
    BaseController::Init();
    instance = this;
    using C = UICreateClothController;
    BindMsg(GameCustomEvent::OPEN_CREATE_SELECTCLOTH_VIEW, {this, &C::OpenSelectView});
    BindMsg(GameCustomEvent::OPEN_CREATE_EDITCLOTH_VIEW, {this, &C::OpenEditView});
    BindMsg(GameCustomEvent::OPEN_CLOTHSTYLE_VIEW, {this, &C::OpenClothStyleView});
    BindMsg(GameCustomEvent::OPEN_CLOTHUPLOAD_VIEW, {this, &C::OpenClothUploadView});
    BindMsg(GameCustomEvent::OPEN_CLOTHTIP_VIEW, {this, &C::OpenTipView});
    auto model = Model::Get();
    model->BindData(Model::ClothType, {this, &C::ShowClothType});
    model->BindData(Model::ClothList, {this, &C::ShowCloth});
    model->BindData(Model::CurSubType, {this, &C::RefreshSubType});
    model->BindData(Model::CurThirdType, {this, &C::RefreshThirdType});
    model->BindData(Model::Cloth, {this, &C::SelectCloth});
    model->BindData(Model::ClothDir, {this, &C::ChangeClothDir});
    model->BindData(Model::SelectType, {this, &C::ChangeSelectType});
    model->BindData(Model::CurPaintTexture, {this, &C::ChangePaintTexture});
    Watcher::On(PaintManager::UpdateUndoRedo, {this, &C::UpdateUndoRedoBtn});
}

// -- Pages -----------------------------------------------------------------------------------------------------------

void UICreateClothController::OpenSelectView() {
    UIManager::Open(mSelectView, EnumUIView::UICreateToSelectClothView);
    // Types that are already loaded are only announced again, so that ShowClothType fills the page
    // that was just opened.
    if (Model::Get()->GetData(Model::ClothType))
        Model::Get()->RefreshData(Model::ClothType);
    else
        Model::Get()->UpdateClothType();
}
void UICreateClothController::OpenAlbumView() {
    UIManager::Open(mAlbumView, EnumUIView::UIEditAlbumView);
}
void UICreateClothController::OpenClothStyleView() {
    UIManager::Open(mStyleView, EnumUIView::UICreateClothStyleView);
}
void UICreateClothController::OpenClothUploadView() {
    UIManager::Open(mUploadView, EnumUIView::UICreateClothUploadView);
}

void UICreateClothController::OpenEditView() {
    // The listener is added only when Open reports true. A second one on the same page would run
    // OnEditViewDestory twice and tell of its end twice.
    if (UIManager::Open(mEditView, EnumUIView::UICreateToEditClothView))
        mEditView->ListenerViewEvent(brask::uikit::EnumViewEvent::OnViewDestroy,
                                     {this, &UICreateClothController::OnEditViewDestory});
    mEditView->TakeBrush();
    // Tell measures the duration of the end and release events from here.
    startTime = Clock::Now();
    Tell("start_cloth_model", false);
}

// The garment that was sent may be finished, even if no answer came: the next one is a new piece.
void UICreateClothController::OnEditViewDestory() {
    Tell("end_cloth_model", true);
    UIManager::Close(mUploadView); // the next garment is offered anew
    // The upload carries its own copy of bag_id in Work, so emptying the record's doesn't disturb
    // a request that is still running.
    if (auto sent = std::exchange(sent_, nullptr))
        sent->bag_id = "";
}

void UICreateClothController::OpenTipView() { Toast("Save Complete!"); }

// Tells the statistics about the current garment, or nothing when there is none. The duration is
// in seconds with two decimals.
void UICreateClothController::Tell(const char* event, bool withDuration) {
    auto cloth = Model::Get()->CurrentCloth();
    if (!cloth)
        return;
    Json about = Json::Object({{"model_name", std::string(cloth->model_id)}});
    if (withDuration)
        about.Set("duration", engine::ToFixed(Clock::Now() - startTime, 2));
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(event, about);
}

// -- What to paint on ------------------------------------------------------------------------------------------------

void UICreateClothController::ShowClothType(const Any& data) {
    auto types = data.As<Shared<ElementUgcTypesResponse>>();
    const auto paintable = UICreateToSelectClothView::Paintable(types->element_sub_types);
    // Written before the page gets its types, because the tab panel reads CurSubType to see which
    // tab is on.
    if (!paintable.empty())
        Model::Get()->UpdateData(Model::CurSubType, paintable.front());
    if (mSelectView)
        mSelectView->ShowType(paintable);
    if (mStyleView) {
        mStyleView->RenderStyleList(types->element_style_list);
        mStyleView->RenderTagList(types->element_tag_list);
    }
}

void UICreateClothController::RefreshSubType(const Any& data) {
    auto type = data.As<Shared<UserElementSubTypeData>>();
    // A type without children still gets an empty third type: the write to CurThirdType is what
    // makes RefreshThirdType ask for the clothes.
    Model::Get()->UpdateData(Model::CurThirdType, type->childrens.empty()
                                                      ? Create<UserElementThirdTypeData>()
                                                      : type->childrens.front());
}

void UICreateClothController::RefreshThirdType(const Any& data) {
    auto type = Model::Get()->Find<Shared<UserElementSubTypeData>>(Model::CurSubType);
    if (!mSelectView || !type)
        return;
    mSelectView->ShowThirdType(type->childrens);
    // The first two ids come from CurSubType and the last from the new value, so CurSubType has to
    // be stored before CurThirdType is written. The answer arrives through ClothList in ShowCloth.
    Model::Get()->UpdateClothList(
        type->element_type_id, type->element_sub_type_id,
        data.As<Shared<UserElementThirdTypeData>>()->element_third_type_id);
}

void UICreateClothController::ShowCloth(const Any& data) {
    if (mSelectView)
        mSelectView->ShowCloth(data.As<List<Shared<ElementData>>>());
}

void UICreateClothController::JumpToShopDetail(const std::string& goods_id) {
    ShopController::OpendDetail(goods_id);
}

// What they have begun is paid for. A new one costs something once the day's free ones are used up.
void UICreateClothController::SelectCloth(const Any& data) {
    auto cloth = data.As<Shared<ElementData>>();
    if (!cloth)
        return;
    const Callback<Json> refused = [](const Json& refusal) { SayFailed(refusal, "加载失败"); };
    // Two questions in a row: first how many free pieces are left, then whether this one is begun
    // already. Only then is it clear whether to enter at once or to name a price.
    auto ask = [=, this](const Shared<Times>& times) {
        auto enter = [=, this](bool isBegun) {
            // With ugc_times_max 3, a ugc_times_now of 2 is free. At 3 it is free only if neither
            // price is above 0; otherwise OfferMore asks first.
            const bool isFree = times->ugc_times_now < times->ugc_times_max ||
                                (times->need_jb <= 0 && times->need_zs <= 0);
            isBegun || isFree ? EnterCloth(cloth) : OfferMore(cloth, *times);
        };
        FindBegun(cloth, RoomDoors::IfStill(Callback<bool>(this, enter)), refused);
    };
    UICreateClothProxy::Get()->UGCTime(RoomDoors::IfStill(Callback<Shared<Times>>(this, ask)),
                                       refused);
}

// Lists keep records of their own for as long as the client runs. The piece may be begun or finished since, from another
// list or on another phone.
void UICreateClothController::FindBegun(const Shared<ElementData>& cloth,
                                        const Callback<bool>& found,
                                        const Callback<Json>& refused) {
    auto take = [=](const Json& row) {
        if (row.IsNull())
            return refused(Json::Object());
        // The server's row overwrites what the list's record held, in both directions: an id for a
        // piece begun elsewhere, an empty one for a piece that isn't begun.
        cloth->bag_id = row["bag_id"].AsText();
        found(!cloth->bag_id.empty());
    };
    Pages::Find(
        {PROTOCOLS::elementUgcList,
         {{"page", 1},
          {"pageSize", 50},
          {"element_type_id", cloth->element_type_id},
          {"element_sub_type_id", cloth->element_sub_type_id}},
         "element_list.list"},
        [id = cloth->element_id](const Json& row) { return row["element_id"].AsText() == id; },
        {this, take}, Asking::Busy);
}

void UICreateClothController::OfferMore(const Shared<ElementData>& cloth, const Times& times) {
    // Coins come first when both prices are set: need_jb 100 and need_zs 5 ask for 100 coins. The
    // price is only shown here; UGCEnter is sent no more than the element and bag ids.
    const bool isForCoins = times.need_jb > 0;
    HintBillboard::Show(
        "提示",
        Translated(isForCoins ? "今天的免费创作用完了。花{0}金币再做一件吗？"
                              : "今天的免费创作用完了。花{0}钻石再做一件吗？",
                   {MainAccountData::MoneyNumShow(isForCoins ? times.need_jb : times.need_zs)}),
        {this, [=, this](bool isSure) {
             if (isSure)
                 EnterCloth(cloth);
         }});
}

void UICreateClothController::EnterCloth(const Shared<ElementData>& cloth) {
    // isStill is made when the request goes out, not when the answer comes. The bag_id is stored
    // before it is asked, since the piece is begun even if the user is elsewhere by now.
    auto enter = [=, this, isStill = RoomDoors::Still()](const Shared<UGCEnterResponse>& entered) {
        cloth->bag_id = entered->bag_id;
        if (!isStill()) // called away: the piece is begun, and waits
            return;
        for (auto page : {EnumUIView::UgcCreateView, EnumUIView::PersonalCenterView})
            if (auto view = GetView(page))
                view->Hide();
        if (mSelectView)
            mSelectView->Hide();
        // CheckUpload measures the asking price against this limit; without one, nothing can be
        // put up for sale.
        Model::Get()->PriceLimit = entered->price;
        OpenEditView();
    };
    auto refused = [=, this](const Json& refusal) {
        SharedCall::SayRefused(refusal); // free pieces can be refused, too
        // A null refusal means that no answer came, so the outcome is unknown. The callbacks are
        // empty because only the fresh bag_id matters, which FindBegun writes to the record.
        if (refusal.IsNull())
            FindBegun(cloth, {}, {}); // it may have begun: then it costs nothing more
    };
    UICreateClothProxy::Get()->UGCEnter(cloth->element_id, cloth->bag_id, {this, enter},
                                        {this, refused});
}

// -- Painting --------------------------------------------------------------------------------------------------------

void UICreateClothController::ChangeClothDir(const Any& data) {
    PaintManager::GetInstance()->SetTargetDir(int(data.As<EnumPaintClothDir>()));
}

void UICreateClothController::ChangeSelectType(const Any& data) {
    if (!mEditView)
        return Log::Info("mEditView is null");
    // Lets FileGetTex notice that another tool was chosen while its photo was being decoded.
    ++chosen_;
    auto painting = PaintManager::GetInstance();
    // What is pending is stuck on before the tool changes, and the pen is put away so that a
    // finger doesn't go on painting while an album or picker is open. Only DynamicPaint takes the
    // pen out again.
    painting->Paint();
    painting->PutPenAway();
    mEditView->HideTextDecal();
    switch (data.As<EnumPaintClothResourceType>()) {
    case EnumPaintClothResourceType::Camera: return OpenAlbumView();
    case EnumPaintClothResourceType::PhoneTex:
        return engine::Device::PickPicture(Translated("选择图片"),
                                           {this, &UICreateClothController::FileGetTex});
    case EnumPaintClothResourceType::Decal: return mEditView->OpenDecal();
    case EnumPaintClothResourceType::Text:
        painting->ChangeTextPaintTex();
        return mEditView->OpenTextDecal();
    case EnumPaintClothResourceType::DynamicPaint: return painting->ChangeToDynamicPaint();
    }
}

// "" when the user chose none.
void UICreateClothController::FileGetTex(const std::string& path) {
    if (path.empty())
        return;
    // Remembers the count of choices as it is now. If it was 4 and is 5 when the photo is decoded,
    // the photo is dropped without a word.
    auto show = [this, chosen = chosen_](const Result<engine::Image>& picture) {
        if (!mEditView || chosen != chosen_) // something else was chosen meanwhile
            return;
        if (!picture)
            return Toast("图片加载失败");
        // photo_ belongs to this controller, so the one before is destroyed here. The brush
        // doesn't depend on it: ChangePaintTexture reads the pixels into a Stamp.
        Destroy(std::exchange(photo_, engine::MakeTexture(*picture)));
        Model::Get()->UpdateData(Model::CurPaintTexture, photo_);
    };
    auto bytes = engine::Files::Read(path);
    if (bytes)
        engine::Image::DecodeLater(*bytes, {this, show});
    else
        show(engine::Failure(bytes.error()));
}

void UICreateClothController::ChangePaintTexture(const Any& data) {
    // An unset value gives an empty Stamp, which leaves the brush without a picture.
    auto texture = data ? data.As<Ref<engine::Texture>>() : nullptr;
    PaintManager::GetInstance()->Paint(); // the last one stays
    PaintManager::GetInstance()->ChangePaintTex(texture ? engine::Stamp(engine::ReadImage(*texture))
                                                        : engine::Stamp());
}

void UICreateClothController::UpdateUndoRedoBtn(const bool& undo, const bool& redo) {
    if (!mEditView)
        return;
    mEditView->ShowUndoBtn(undo);
    mEditView->ShowRedoBtn(redo);
}

// -- Keeping or selling it -------------------------------------------------------------------------------------------

bool UICreateClothController::CheckUpload(const Shared<ClothUploadTempleData>& data) {
    constexpr int MostCopies = 999;
    const auto limit = Model::Get()->PriceLimit;
    auto isIn = [](int price, int low, int high) {
        // A price of 0 is refused even if the lower limit is 0.
        return price > 0 && price >= low && price <= high;
    };
    // Exactly one currency may be used. With jb limits of 10 to 500, 100 jb and 0 zs pass; 100 jb
    // with 5 zs fail, because a price in zs demands 0 jb; 0 and 0 fail as well.
    const bool isPrice =
        limit && (data->element_zs == 0 ? isIn(data->element_jb, limit->jb_min, limit->jb_max)
                                        : data->element_jb == 0 &&
                                              isIn(data->element_zs, limit->zs_min, limit->zs_max));
    // Price and number of copies matter only for a sale; with is_cell 0 both checks are skipped.
    if (data->is_cell != 0 && !isPrice)
        return Toast("请输入正确的售价"), false;
    if (data->is_cell != 0 && (data->sell_num < 1 || data->sell_num > MostCopies))
        return Toast("请输入正确的数量"), false;
    // A copy, so that what the form changes later doesn't alter the values that were checked.
    uploadData = Clone(data);
    return true;
}

// All that is sent is settled by the tap, but for its icon: a photo of it.
void UICreateClothController::Upload() {
    auto cloth = Model::Get()->CurrentCloth();
    // The exchange stands last on purpose: isUploading_ is set only when there is data and a
    // garment. Were it first, a tap without them would return with the flag set and block later
    // uploads.
    if (!uploadData || !cloth || std::exchange(isUploading_, true))
        return;
    if (mUploadView)
        mUploadView->SetBusy(true);
    // From here until Fail clears it, the piece counts as sent, and closing the edit page empties
    // its bag_id.
    sent_ = cloth;
    auto painting = PaintManager::GetInstance();
    // Everything is gathered before the first callback, so later strokes or another chosen garment
    // don't change this upload. The page is kept so that Finish can tell whether it is still
    // there.
    const Work work{.page = mEditView,
                    .piece = {.bag_id = cloth->bag_id,
                              .element_id = cloth->element_id,
                              .element_icon = "",
                              .mapping_json = painting->GetSaveData(),
                              .type_id = cloth->element_type_id,
                              .type_sub_id = cloth->element_sub_type_id,
                              .mapping_source = painting->PaintType(),
                              .is_sell = uploadData->is_cell,
                              .element_jb = uploadData->element_jb,
                              .element_zs = uploadData->element_zs,
                              .sell_num = uploadData->sell_num,
                              .style_id = uploadData->style_id,
                              .tag_id = uploadData->tag_id}};
    auto shoot = [=, this](bool isThere) {
        if (!isThere)
            return Fail();
        const Vector2 canvas = UIManager::Inst()->GetCanvasTransSize(),
                      screen = engine::Device::ScreenSize();
        // A centred square of 512 units on a canvas 2400 high, turned into screen pixels. With a
        // canvas of 1080 x 2400 and a screen of 1440 x 3200, k is 1 and both sides are 512 * 4 /
        // 3, about 683; the left edge is at 720 - 341 = 379.
        const float k = canvas.y / 2400, width = 512 * k * screen.x / canvas.x,
                    height = 512 * k * screen.y / canvas.y;
        ScreenShootManager::GetInstance()->StartScreenShoot1(
            "newPaint.png", {screen.x / 2 - width / 2, screen.y / 2 - height / 2, width, height},
            {this, [=, this](const std::string& name,
                             const Ref<engine::Texture>& img) { SendIcon(work, name, img); }},
            painting->Camera());
    };
    // The photo can be taken only once the garment is shown for it; false means that it is gone,
    // and the upload fails.
    painting->ClothWearOnModel({this, shoot});
}

void UICreateClothController::SendIcon(Work work, const std::string& name,
                                       const Ref<engine::Texture>& img) {
    auto file = engine::ReadImage(*img).ToPng(); // there is nothing behind it;
    DestroyNow(img);
    // Comes before the check of the file, so that the user is back at the painting view even if
    // encoding failed.
    PaintManager::GetInstance()->SeeGarment();
    if (!file)
        return Fail();
    auto send = [=, this](const std::string&, const std::string& path) mutable {
        // Fills the one field that Upload left empty: the path under which the icon was stored.
        work.piece.element_icon = path;
        Send(work);
    };
    UICreateClothProxy::Get()->UploadScene(name, *file, {this, send},
                                           {this, [this](const Json&) { Fail(); }});
}

void UICreateClothController::Send(const Work& work) {
    auto refused = [this](const Json& refusal) {
        // A refusal with content is a definite no. Without an answer the piece may be finished, so
        // Fail isn't called: sent_ stays set, and closing the page empties the bag_id.
        if (!refusal.IsNull())
            return Fail();
        EndUpload(); // it may have worked: the user has read so
        AskAgain();
    };
    UICreateClothProxy::Get()->ElementUgcUpload(work.piece, {this, [=, this] { Finish(work); }},
                                                {this, refused});
}

void UICreateClothController::EndUpload() {
    isUploading_ = false;
    if (mUploadView)
        mUploadView->SetBusy(false);
}

void UICreateClothController::AskAgain() {
    // leave_ is emptied in any case, so a waiting wish to leave is asked about at most once, and
    // is dropped when the edit page is gone.
    if (auto leave = std::exchange(leave_, {}); leave && mEditView) // unless the user has left
        LeaveQuestion::Ask(leave);
}

void UICreateClothController::Finish(const Work& work) {
    EndUpload();
    const bool isForSale = work.piece.is_sell == 1;
    if (isForSale)
        Deeds::Tell(TaskFunID::PubCloth);
    // The pages that are open now may belong to another garment, so none are closed here; the user
    // only gets the message.
    if (!work.page) { // the user has left the page, or paints another garment
        AskAgain();
        return SendMessage(GameCustomEvent::OPEN_CLOTHTIP_VIEW);
    }
    for (const Ref<brask::uikit::BaseView>& view :
         std::initializer_list<Ref<brask::uikit::BaseView>>{mUploadView, mEditView, mSelectView})
        if (view)
            UIManager::Inst()->CloseView(view);
    Tell("release_cloth_model", true);
    // Nothing is left to lose, so a waiting wish to leave is carried out without a question. The
    // clothing tab and the offer to wear the piece are skipped then.
    if (auto leave = std::exchange(leave_, {})) {
        leave();
        return SendMessage(GameCustomEvent::OPEN_CLOTHTIP_VIEW);
    }
    Watcher::Dispatch(MoxEventType::OPEN_GUCCREATE_VIEW_ARGS, int(UgcTab::Clothing));
    SendMessage(GameCustomEvent::OPEN_CLOTHTIP_VIEW);
    // The offer to wear it is made only for a piece that isn't for sale and whose gender is Both
    // or the user's own.
    const int body = engine::ToInt(Model::Get()->CurrentCloth()->element_gender);
    if (isForSale || (body != Gender::Both && body != GoodsLook::OwnGender())) // they can't wear it
        return;
    // The kind is copied out as a number, so the answer needs neither the work nor this
    // controller.
    HintBillboard::Show("放进衣柜了", "现在就去穿上吗？",
                        [kind = engine::ToInt(work.piece.type_sub_id)](bool isSure) {
                            if (!isSure)
                                return;
                            ::SendMessage(GameCustomEvent::CLOSE_GUCCREATE_VIEW);
                            UICharacterController::OpenAt(kind);
                        });
}

// The painting stays, so that the user can try again.
void UICreateClothController::Fail() {
    EndUpload();
    // The piece counts as begun, not as finished: with sent_ cleared, closing the page leaves its
    // bag_id alone, and it can be entered again under the same id.
    sent_ = nullptr;
    Toast("上传失败");
    AskAgain();
}
