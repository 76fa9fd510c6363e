/*
 * Opens the web game form for a thing in a room and turns the screen for it, then sets the screen
 * back when the form closes. m_isPlay is true in between, and only then does the close listener
 * hang on the bus.
 */
#include "games/web/HTMLLinkComponent.h"

#include "games/web/MiniGameForm.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(HTMLLinkComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(HTMLLinkSaveData, ComponentData, FIELDS(type, linkPath, workType))
}

static auto Bus() { return brask::uikit::Emvc::Inst()->EventBus(); }

void HTMLLinkComponent::Play() {
    // A second Play() during a game would save the game's own orientation as the one to go back
    // to.
    if (m_isPlay)
        return;
    Bus()->Broadcast(GameCustomEvent::OPEN_MINIGAME_VIEW);
    auto game = MiniGameForm::Instance();
    if (!game)
        return;
    m_isPlay = true;
    isLandscape = *LandScapeChange::isLandscape;
    LandScapeChange::ScreenOrientation(data->workType == 0);
    Bus()->AddListener(GameCustomEvent::CLOSE_MINIGAME_VIEW,
                       {this, &HTMLLinkComponent::CloseMINIGAME});
    game->LoadMiniGame(std::string(data->linkPath));
}

void HTMLLinkComponent::Destroyed() {
    if (!m_isPlay)
        return;
    // The next place turns the screen by itself.
    Bus()->RemoveListener(GameCustomEvent::CLOSE_MINIGAME_VIEW,
                          {this, &HTMLLinkComponent::CloseMINIGAME});
    // The listener is off by now, so this closes the page without CloseMINIGAME() turning the
    // screen back.
    Bus()->Broadcast(GameCustomEvent::CLOSE_MINIGAME_VIEW);
}

void HTMLLinkComponent::CloseMINIGAME() {
    m_isPlay = false;
    Bus()->RemoveListener(GameCustomEvent::CLOSE_MINIGAME_VIEW,
                          {this, &HTMLLinkComponent::CloseMINIGAME});
    LandScapeChange::ScreenOrientation(isLandscape);
    EnterClickTriggerExit(); // the next tap plays again
}
