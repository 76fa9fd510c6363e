/*
 * Moves each guide along its chain of table rows and tells the pages, by messages, what to show or
 * close. A record from the server comes in through InitUserGuide, which hands it to
 * InitTriggerGuide to switch the guide on or off and set its first row. UpdateUserGuide then goes
 * from row to row without the server, and UpdateUserGuideStage takes the reply that ends a stage.
 * The state of a guide is in its entry in mGuideDic, while mUserGuide is replaced by whichever
 * record came last.
 */
#include "tasks/NewbieGuideDataModel.h"

#include "avatar/record/ElementModule.h"
#include "chat/panel/CommonChatMono.h"
#include "components/shopping/SceneShopBuyClothController.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "net/http/SharedCall.h"
#include "proto/records/RewardData.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/beginner/BeginnerTaskController.h"

DESCRIBE(UserGuide, Record,
         FIELDS(guide_id, guide_stage, guide_stage_max, guide_task_open, guide_finish))
DESCRIBE(GuideClass, Record)
DESCRIBE(NewbieGuideDataModel, brask::uikit::BaseModel)

static Shared<CFG_Vantor_guide> Row(const std::string& id) {
    // An empty id or "0" ends a chain; SetRow and ShowAgain take the null row as the end of the
    // stage.
    return id.empty() || id == "0" ? nullptr : CfgManager::Instance().GetGuide(id);
}

// -- Looking up ------------------------------------------------------------------------------------------------------

Shared<GuideClass> NewbieGuideDataModel::Entry(GuideType type) const {
    const auto* guide = mGuideDic.Get(type);
    return guide ? *guide : nullptr;
}
Shared<GuideClass> NewbieGuideDataModel::GetGuideData(GuideType type) const {
    // Hides the entry while mIsGuide is off or there is no controller yet, so the queries built on
    // this find no guide. The code that moves guides on uses Entry instead and isn't affected by
    // the switch.
    auto guides = NewbieGuideController::GetInstance();
    return guides && guides->mIsGuide ? Entry(type) : nullptr;
}
bool NewbieGuideDataModel::CheckIsGuide(GuideType type) const {
    auto guide = GetGuideData(type);
    return guide && guide->mGuideIsUse;
}
std::string NewbieGuideDataModel::GuideJumpRoomId(GuideType type) const {
    auto guide = GetGuideData(type);
    return guide && guide->mCFGGuide ? std::string(guide->mCFGGuide->guide_jump_scene) : "";
}
bool NewbieGuideDataModel::IsAt(const std::string& place) const {
    auto guide = GetGuideData(GuideType::NewbieGuide);
    return guide && guide->mGuideIsUse && guide->mCFGGuide &&
           guide->mCFGGuide->guide_trigge_pos == place;
}

bool NewbieGuideDataModel::CheckIsTrigger(const std::string& range) const {
    // Without a record it isn't known which ranges are over, so the answer is no.
    if (mUserGuide)
        return !mUserGuide->guide_finish.Contains(range);
    Log::Warning("检查是否触发-->>mUserGuide 为null");
    return false;
}

// -- What the server has ---------------------------------------------------------------------------------------------

void NewbieGuideDataModel::InitUserGuide(const Json& json, GuideType type, When when) {
    // SetRecord leaves mUserGuide alone when the JSON can't be read. Starting from a new record
    // keeps an older one from being taken for this one, and gives InitTriggerGuide something that
    // isn't null.
    mUserGuide = Create<UserGuide>();
    SetRecord(json);
    if (when == When::SignIn)
        mGuideDic.clear(); // they may be of another user
    InitTriggerGuide(mUserGuide, type, when);
    auto guide = Entry(type);
    // At sign-in the newbie guide runs only for a new account at stage "1". At stage "2" of "5",
    // InitTriggerGuide still sets the row, but the guide is switched off below.
    const bool isNew = MainAccountData::Instance()->is_new && mUserGuide->guide_stage == "1";
    if (type == GuideType::NewbieGuide && when == When::SignIn && !isNew)
        guide->mGuideIsUse = false;
}

void NewbieGuideDataModel::InitTriggerGuide(const Shared<UserGuide>& record, GuideType type,
                                            When when) {
    // An entry that exists is reused, so mGuideIsStart lasts from stage to stage, and
    // UpdateUserGuideStage, which holds the same entry, sees its new state after this call.
    auto& guide = mGuideDic[type];
    if (!guide)
        guide = Create<GuideClass>();
    guide->mGuideType = type;
    guide->mUserGuide = record;
    const auto stage = engine::ParseInteger(record->guide_stage),
               last = engine::ParseInteger(record->guide_stage_max);
    // Without two numbers the guide is switched off quietly: End isn't called, so no message says
    // that it is over.
    if (!stage || !last) {
        guide->mGuideIsUse = false;
        return ShowBag();
    }
    const bool isOn =
        type != GuideType::NewbieGuide || NewbieGuideController::GetInstance()->mIsNewbieGuide;
    // Stage 2 of 3 runs; 3 of 3 doesn't and goes to End.
    guide->mGuideIsUse = isOn && *stage < *last;
    if (!guide->mGuideIsUse)
        return End(type, when);
    auto shown = guide; // a copy, since what follows may remove it
    shown->again = 0;
    shown->isDone = false;
    SetRow(*shown, Row(record->guide_id));
    UpdateNewbieGuideNext(*shown);
}

// Callers clear mGuideIsUse first, so that ShowBag gives the button back. For the newbie guide,
// sign-in stops after the title is emptied, a skipped guide also sends PhotoHideOther, and only
// one played to its end goes on to "end_talk".
void NewbieGuideDataModel::End(GuideType type, When when) {
    ShowBag();
    SendMessage(GameCustomEvent::CLOSE_NewbieGuide_VIEW);
    if (type != GuideType::NewbieGuide)
        return;
    Watcher::Dispatch(MessageTypes::NewbieGuide_GuideEnd);
    Watcher::Dispatch(MessageTypes::NewbieGuide_Title, std::string());
    if (when == When::SignIn)
        return;
    SendMessage(GameCustomEvent::PhotoHideOther, CommonChatMono::roomSystemSetting->isShoRole);
    if (when == When::Playing)
        SendMessage(GameCustomEvent::NewbieGuide_InitTriggerGuide, "end_talk");
}

// Keeps the entry and its row, but clears mGuideIsStart too, so that a later Begin counts as the
// first again.
void NewbieGuideDataModel::Leave(GuideType type) {
    auto guide = Entry(type);
    if (!guide)
        return;
    guide->mGuideIsUse = guide->mGuideIsStart = false;
    End(type, When::Skipped);
}

void NewbieGuideDataModel::SetRecord(const Json& json) {
    // The record is replaced, not changed, so entries that point at the old one keep their stage
    // and first row.
    if (auto record = json.IsObject() ? engine::FromJson<UserGuide>(json) : nullptr)
        mUserGuide = record;
}

void NewbieGuideDataModel::RemoveGuideDic(GuideType type) { mGuideDic.erase(type); }

// -- From row to row -------------------------------------------------------------------------------------------------

void NewbieGuideDataModel::SetRow(GuideClass& guide, const Shared<CFG_Vantor_guide>& row) {
    guide.mCFGGuide = row;
    guide.mCFGGuideNext = row ? Row(row->guide_id_next) : nullptr;
    if (guide.mGuideType == GuideType::NewbieGuide)
        SendMessage(GameCustomEvent::CLOSE_GuideHand_VIEW); // it was for the step before
    ShowBag();
}

void NewbieGuideDataModel::Begin(GuideClass& guide) {
    // Set before ShowBag, which hides the button only once a step has shown. Later steps find the
    // flag set already and don't call TakeDone again.
    const bool wasOn = std::exchange(guide.mGuideIsStart, true);
    ShowBag();
    auto tasks = BeginnerTaskController::GetInstance();
    if (!wasOn && tasks && guide.mGuideType == GuideType::NewbieGuide)
        tasks->TakeDone();
}

// While a user is guided, the bag's button hides until a step needs it.
void NewbieGuideDataModel::ShowBag() {
    const auto guide = Entry(GuideType::NewbieGuide);
    const auto row = guide ? guide->mCFGGuide : nullptr;
    // With no row, as when a stage has run out of steps, the button isn't due and stays hidden
    // while the guide is on.
    const bool isDue =
        row && (row->guide_trigge_pos == "UIBagOpen" || row->guide_jump.contains("UIBagOpenShow"));
    away_.HoldIf(guide && guide->mGuideIsUse && guide->mGuideIsStart && !isDue, RoomButtons::Bag);
}

void NewbieGuideDataModel::SetData(const Shared<NewbieGuideConfig>& config) {
    // The guide must have an entry by now. Entry and config are tied both ways: ShowAgain finds
    // the page through the one, and the other carries the row to show.
    auto guide = Entry(config->mGuideType);
    guide->mNewbieGuideConfig = config;
    config->mguide = guide->mCFGGuide;
}
void NewbieGuideDataModel::SetNewbieGuideNext(const Shared<NewbieGuideConfig>& config) {
    Entry(config->mGuideType)->mNewbieGuideConfigNext = config;
}
void NewbieGuideDataModel::UpdateNewbieGuideNext(GuideClass& guide) {
    // Taken out before it is sent, so that a page is offered once and another one set meanwhile
    // isn't wiped.
    if (auto waiting = std::exchange(guide.mNewbieGuideConfigNext, nullptr);
        waiting && waiting->mView) // its page may have closed
        SendMessage(GameCustomEvent::OPEN_NewbieGuide_VIEW, waiting);
}

// Shows the step on the page of the last one, or where it belongs.
void NewbieGuideDataModel::ShowAgain(const GuideClass& guide, const std::string& placeBefore) {
    const auto& shown = guide.mNewbieGuideConfig;
    if (!guide.mCFGGuide)
        return;
    // The page can be kept only if the new row is for the same place and the view still exists;
    // otherwise the message lets pages offer themselves.
    if (guide.mCFGGuide->guide_trigge_pos != placeBefore || !shown || !shown->mView)
        return Watcher::Dispatch(MessageTypes::InitNewbieGuideConfig);
    auto again = Create<NewbieGuideConfig>();
    again->mGuideType = guide.mGuideType;
    again->mguide_trigge_pos = shown->mguide_trigge_pos;
    again->mView = shown->mView;
    SendMessage(GameCustomEvent::OPEN_NewbieGuide_VIEW, again);
}

void NewbieGuideDataModel::UpdateUserGuide(GuideType type) {
    auto guide = Entry(type);
    if (!guide || !guide->mCFGGuide)
        return;
    // Read before SetRow replaces the row. With rows for places A, A and B, the first move stays
    // on its page if that is still open, and the second asks the pages anew. After the last row,
    // whose next id is "0", ShowAgain does nothing.
    const std::string before = guide->mCFGGuide->guide_trigge_pos;
    SetRow(*guide, Row(guide->mCFGGuide->guide_id_next));
    ShowAgain(*guide, before);
    // Whichever guide moved on, it is the newbie guide's waiting page that is offered.
    if (auto newbie = Entry(GuideType::NewbieGuide))
        UpdateNewbieGuideNext(*newbie);
}

void NewbieGuideDataModel::BeginStageAgain(GuideType type) {
    auto guide = Entry(type);
    if (!guide || !guide->mUserGuide)
        return;
    // Adds up over the tries within a stage, since only InitTriggerGuide resets it. The record
    // still names the first row, as going from row to row doesn't touch it.
    ++guide->again;
    SetRow(*guide, Row(guide->mUserGuide->guide_id));
    Watcher::Dispatch(MessageTypes::InitNewbieGuideConfig);
}

// -- From stage to stage ---------------------------------------------------------------------------------------------

void NewbieGuideDataModel::UpdateUserGuideStage(const Json& reply, GuideType type, When when) {
    SendMessage(GameCustomEvent::CLOSE_NewbieGuide_VIEW);
    auto guide = Entry(type);
    if (!guide)
        return;
    // Kept before InitUserGuide sets the new stage's row, for ShowAgain to compare.
    const std::string before = guide->mCFGGuide ? guide->mCFGGuide->guide_trigge_pos : "";
    const Json& record = reply["user_guide"];
    auto isTold = [&](const char* stage) {
        return engine::ParseInteger(record[stage].AsText()).has_value();
    };
    // Checked here because InitTriggerGuide would switch the guide off without End. With
    // guide_stage "3" but no guide_stage_max, Leave closes it as a skipped one.
    if (type == GuideType::NewbieGuide && !(isTold("guide_stage") && isTold("guide_stage_max"))) {
        Leave(type); // the server doesn't tell the next stage
    } else if (type == GuideType::NewbieGuide) {
        InitUserGuide(record, type, when);
        if (guide->mGuideIsUse)
            ShowAgain(*guide, before);
    } else { // other guides have a single stage
        // The record is still needed for guide_finish, which CheckIsTrigger reads.
        SetRecord(record);
        RemoveGuideDic(type);
    }
    if (auto room = RoomSync::GetInstance()->GetRoomData(); type == GuideType::MoveGuide && room)
        SendMessage(GameCustomEvent::OPEN_UICAROUSEL_CHART_VIEW, std::string(room->scene_id));
    // If the reply brought a readable record, mUserGuide is that one by now, so the id is the row
    // that comes next, not the one just done.
    OpenRewardDataShow(mUserGuide ? std::string(mUserGuide->guide_id) : "",
                       engine::FromJson<RewardData>(reply["reward"]));
}

void NewbieGuideDataModel::OpenRewardDataShow(const std::string& guideId,
                                              const Shared<RewardData>& reward) {
    constexpr const char* AfterReward = "1017"; // the designers' row before which it shows
    if (guideId != AfterReward || !reward || !reward->IsNotEmpty())
        return;
    // The callback holds the reward itself, so it lasts until then. Of several elements only the
    // first is put on.
    Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>([reward] {
                          if (!reward->reward_element.empty())
                              PutOn(reward->reward_element[0]->element_id);
                      }));
}

void NewbieGuideDataModel::PutOn(const std::string& elementId) {
    using Piece = VantaClient::UserClothElementData;
    // Garments are keyed by type, so of two pieces of one type the later is worn.
    auto wear = [](const List<Shared<Piece>>& pieces) {
        VantaClient::ElementModule::Instance()->AddClothes(pieces);
        OwnLook::Clothes garments;
        for (const auto& piece : pieces)
            garments[OwnLook::ClothType(engine::ToInt(piece->element_sub_type_id))] = {
                piece->model_prefab, piece->element_id};
        SceneShopBuyClothController::Wear(garments);
    };
    SharedCall::Ask(PROTOCOLS::element_elementListByElementids, {{"element_ids", elementId}},
                    SharedCall::Read("element_list", Callback<List<Shared<Piece>>>(wear)),
                    &SharedCall::Ignore);
}
