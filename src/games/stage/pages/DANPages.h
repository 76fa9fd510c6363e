// DANPages: the four pages of a match: waiting for players, the next stage's door while it loads, the stage itself, and the
// final ranking.
#pragma once

#include "ui/mvc/FormPages.h"

// A view holds no logic, just the prefab and the layer for its base. The designated initialisers
// have to stay in the order in which the fields are declared, or this won't compile.
class DANMatchView final : public FormView {
    DESCRIBED(DANMatchView)
    DANMatchView()
        : FormView({.mPrefabPath = "PersonCenter/DANMatchView", .mRootNodeLayer = UILayer::Popup}) {
    }
};
class DANLoadSceneView final : public FormView {
    DESCRIBED(DANLoadSceneView)
    DANLoadSceneView()
        : FormView(
              {.mPrefabPath = "PersonCenter/DANLoadSceneView", .mRootNodeLayer = UILayer::Popup}) {}
};
// Differs from the other three views by also handing MSceneType::DAN to its base.
class DANGameView final : public FormView {
    DESCRIBED(DANGameView)
    DANGameView()
        : FormView({.mPrefabPath = "PersonCenter/DANGameView", .mRootNodeLayer = UILayer::Popup},
                   MSceneType::DAN) {}
};
class DANOverView final : public FormView {
    DESCRIBED(DANOverView)
    DANOverView()
        : FormView({.mPrefabPath = "PersonCenter/DANOverView", .mRootNodeLayer = UILayer::Popup}) {}
};

// Ties one view to its own pair of events, one to open and one to close it. The three values
// belong together: an event of another page here would mix up the two pages. A new page needs its
// view, its controller and a DESCRIBE line for both in DANPages.cpp.
class DANMatchController final : public PageController {
    DESCRIBED(DANMatchController)
    DANMatchController()
        : PageController({EnumUIView::DANMatchView, GameCustomEvent::OPEN_DANMATCH_VIEW,
                          GameCustomEvent::CLOSE_DANMATCH_VIEW}) {}
};
class DANLoadSceneController final : public PageController {
    DESCRIBED(DANLoadSceneController)
    DANLoadSceneController()
        : PageController({EnumUIView::DANLoadSceneView, GameCustomEvent::OPEN_DANLOADSCENE_VIEW,
                          GameCustomEvent::CLOSE_DANLOADSCENE_VIEW}) {}
};
// The one controller here that passes Hides as well; the others leave that setting at its default.
class DANGameController final : public PageController {
    DESCRIBED(DANGameController)
    DANGameController()
        : PageController({EnumUIView::DANGameView, GameCustomEvent::OPEN_DANGAME_VIEW,
                          GameCustomEvent::CLOSE_DANGAME_VIEW, Hides}) {}
};
class DANOverController final : public PageController {
    DESCRIBED(DANOverController)
    DANOverController()
        : PageController({EnumUIView::DANOverView, GameCustomEvent::OPEN_DANOVER_VIEW,
                          GameCustomEvent::CLOSE_DANOVER_VIEW}) {}
};
