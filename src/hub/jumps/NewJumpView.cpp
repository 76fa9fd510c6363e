/*
 * Offers five places to go and closes after the choice. OnCreate ties node names to methods; each
 * button runs its method and then Leave, while a click on the frame itself just leaves. Play and
 * World pick their rooms by position from the account's comma-separated scene_special_jump.
 */
#include "hub/jumps/NewJumpView.h"

#include "avatar/editor/UICharacterController.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "hub/stage/Home3DMainManager.h"
#include "room/RoomDoors.h"
#include "ui/stack/UIManager.h"

DESCRIBE(NewJumpView, brask::uikit::BaseView)

void NewJumpView::OnCreate() {
    BaseView::OnCreate();
    const std::pair<const char*, void (NewJumpView::*)()> ways[] = {
        {"node_dress", &NewJumpView::Dress},
        {"node_myroom", &NewJumpView::Home},
        {"node_ToWorld", &NewJumpView::Play},
        {"node_friend", &NewJumpView::World},
        {"node_match", &NewJumpView::Match}};
    for (const auto& [name, go] : ways)
        Frame()
            ->FindDeep(name)
            ->FindDeep("btn_jump")
            ->Get<engine::Button>()
            ->clicked.Add({this, [this, go] {
                               (this->*go)();
                               // Runs whether or not the method found somewhere to go, so a
                               // missing room still closes the page.
                               Leave();
                           }});
    Frame()->Get<engine::Button>()->clicked.Add({this, &NewJumpView::Leave});
}

void NewJumpView::Leave() { brask::uikit::UIManager::Inst()->CloseView(this); }

void NewJumpView::Dress() { UICharacterController::OpenFromHub(true); }

void NewJumpView::Home() { Home3DMainManager::GetInstance()->OpenUserHome(); }

void NewJumpView::Play() {
    *IsBackNew = true;
    EnterRoom(1);
}
void NewJumpView::World() { EnterRoom(0); }

void NewJumpView::Match() { SendMessage(GameCustomEvent::OPEN_SOULMATCH_VIEW); }

void NewJumpView::EnterRoom(std::size_t number) {
    auto rooms = engine::Split(MainAccountData::Instance()->scene_special_jump, ",");
    // With "12,34" World takes number 0, "12", and Play number 1, "34". With "12" alone, Play has
    // no entry and stays put; an empty entry, as in ",34", counts as none.
    if (number >= rooms.size() || rooms[number].empty())
        return;
    RoomDoors::Enter(rooms[number]);
}
