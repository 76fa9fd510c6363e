/*
 * Registers the view types of this game with the engine in a single call. The call names each
 * type, so a new view needs both its header above and its name in the list.
 */
#include "games/Classes.h"

#include "games/whoisspy/views/UIWISFinishPanel.h"
#include "games/whoisspy/views/UIWISFinishTopView.h"
#include "games/whoisspy/views/UIWISGameEventPanel.h"
#include "games/whoisspy/views/UIWISHeadItem.h"
#include "games/whoisspy/views/UIWISPKPanel.h"
#include "games/whoisspy/views/UIWISRobotPanel.h"
#include "games/whoisspy/views/UIWISSpeakCom.h"
#include "games/whoisspy/views/UIWISStartView.h"
#include "games/whoisspy/views/UIWISTopView.h"
#include "games/whoisspy/views/UIWISUserItem.h"
#include "games/whoisspy/views/UIWISView.h"
#include "games/whoisspy/views/UIWISVoteResultPanel.h"

void GameClasses::WhoIsSpyViews() {
    // UIVoteItem and UIWISPanel have no include named after them here; they come in through the
    // other headers.
    engine::RegisterTypes<UIVoteItem, UIWISFinishPanel, UIWISFinishTopView, UIWISGameEventPanel,
                          UIWISHeadItem, UIWISPKPanel, UIWISPanel, UIWISRobotPanel, UIWISSpeakCom,
                          UIWISStartView, UIWISTopView, UIWISUserItem, UIWISView,
                          UIWISVoteResultPanel>();
}
