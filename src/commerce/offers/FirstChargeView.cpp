/*
 * Fills the page of the first-payment offer and passes its buttons on. Paying goes to the
 * controller's PayFun and closing is sent as a message, so the controller alone opens and closes
 * the page. SetObjectCount spreads the presents over two rows of cells that the template already
 * has: NextCell hands them out in order, and SetData and SetName fill them.
 */
#include "commerce/offers/FirstChargeView.h"

#include "assets/cache/ResourceUtility.h"
#include "avatar/stage/AvatarStage.h"
#include "commerce/offers/FirstChargeController.h"
#include "commerce/offers/OwnFigure.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "proto/records/RewardData.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/Attach.h"

DESCRIBE(Chargetem, Behaviour, FIELDS(m_rawImage, m_content_text))
DESCRIBE(FirstChangeMono, Behaviour,
         FIELDS(m_close_but, m_pauMoeny_but, m_discountprice_txt, m_normalprice_txt, layoutTop1Game,
                layoutTop2Game),
         METHODS(Close))
DESCRIBE(FirstChargeView, brask::uikit::BaseView)

void FirstChargeView::OnCreate() {
    BaseView::OnCreate();
    // The controller uses firstChange as soon as it has opened the page, so it has to be found
    // here.
    firstChange = Frame()->Get<FirstChangeMono>();
}
void FirstChargeView::OnActive() { OwnFigure::Show(Frame()->GetBelow<AvatarStage>(), "pose_hero"); }

void FirstChangeMono::Created() {
    m_close_but->clicked.Add({this, &FirstChangeMono::Close});
    m_pauMoeny_but->clicked.Add({this, [] { FirstChargeController::Instance()->PayFun(); }});
}

// Closes when the user has paid for another pack: the offer is for the first one.
void FirstChangeMono::PerFrame() {
    // While the button is busy an order from this page is under way, and closing is left to the
    // controller, which does it when the payment is through.
    if (MainAccountData::Instance()->first_pay && !m_pauMoeny_but->IsBusy())
        Close();
}

void FirstChangeMono::Close() { SendMessage(GameCustomEvent::FirstChargeClose); }
void FirstChangeMono::SetPaying(bool isPaying) { m_pauMoeny_but->SetBusy(isPaying); }

// -- The presents ----------------------------------------------------------------------------------------------------

void FirstChangeMono::SetObjectCount(const ChargeRaid& offer) {
    m_discountprice_txt->SetText(Format(Translated("{0}，全部带走"), offer.charge_name));
    // Without an old price the whole line is hidden, or it would show its words with no number.
    m_normalprice_txt->ThisNode().SetActive(!offer.charge_name_origin.empty());
    m_normalprice_txt->SetText(Format(Translated("原价{0}"), offer.charge_name_origin));
    // The page can be filled more than once, and a shorter offer must not keep cells of the one
    // before.
    for (const auto& row : {layoutTop1Game, layoutTop2Game})
        for (Node* cell : row->Children())
            cell->SetActive(false);
    count_ = 0;
    auto add = [this](const std::string& icon, Chargetem::Type type, int amount) {
        auto cell = NextCell();
        if (cell)
            cell->SetData(icon, type, amount);
        return cell;
    };
    // Coins and diamonds come first and take a cell only from 1 upwards, so an amount of 0 leaves
    // no gap.
    if (offer.reward->reward_jb >= 1)
        add("", Chargetem::Coins, offer.reward->reward_jb);
    if (offer.reward->reward_zs >= 1)
        add("", Chargetem::Diamonds, offer.reward->reward_zs);
    const auto things = offer.reward->GetRewardThingDatas();
    // The icons decide how many cells there are; the names are looked up by comparing icons. An
    // icon without a match shows no name, and if two things share one, the name of the later
    // stands.
    for (const Text& icon : offer.reward_icon)
        if (auto cell = add(icon, Chargetem::Thing, 0))
            for (const auto& thing : things)
                if (thing->icon == icon)
                    cell->SetName(thing->name);
    // With three cells in the first row, three presents leave the second row hidden and a fourth
    // brings it up.
    layoutTop2Game->SetActive(count_ > layoutTop1Game->ChildCount());
}

// None when there are more than one can show.
Ref<Chargetem> FirstChangeMono::NextCell() {
    // With three cells in the first row and four in the second, index 2 is the last of the first
    // row, index 4 is place 1 of the second, and index 7 gives place 4, which doesn't exist. The
    // count goes up even then.
    const int index = count_++, first = layoutTop1Game->ChildCount();
    const auto& row = index < first ? layoutTop1Game : layoutTop2Game;
    const int place = index < first ? index : index - first;
    if (place >= row->ChildCount())
        return {};
    row->Child(place)->SetActive(true);
    return row->Child(place)->Get<Chargetem>();
}

void Chargetem::SetData(const std::string& icon, Type type, int amount) {
    // Only a thing uses the icon it is given. Coins and diamonds take sprites 0 and 1 of the
    // Attach on the same node, which is why SetObjectCount passes them an empty one.
    if (type == Thing)
        VantaClient::ResourceUtility::SetWebIcon(m_rawImage, icon);
    else
        m_rawImage->SetSprite(Get<Attach>()->sprites.at(type == Coins ? 0 : 1));
    // Emptying the text for a thing also removes what the cell said before; SetName has to come
    // after this.
    m_content_text->SetText(type == Thing ? "" : MainAccountData::MoneyNumShow(amount));
}

void Chargetem::SetName(const std::string& name) { m_content_text->SetText(Translated(name)); }
