// Commands for what the server says where people sing in turns. The open page hears it.
#pragma once

#include "games/singing/turns/RobSongController.h"
#include "games/singing/turns/RobSongView.h"
#include "net/socket/ICommads.h"

// Ties a message type to the RobSongView method that takes it. As the method is a template
// argument, one that expects another message doesn't compile.
template <class M, void (RobSongView::*Hear)(const M&)>
class RobSongCommad : public MessageCommad<M> {
public:
    void Handle(const M& message) final {
        // Looked up for each message, because the page may have closed since the last one; without
        // a page the message is dropped. RobSongController::Init must have set Instance before.
        if (auto view = RobSongController::Instance->robSongView)
            (view.Get()->*Hear)(message);
    }
};

class RobSongPrepareResponse final
    : public RobSongCommad<Protos::GPrepareResponse, &RobSongView::JoinRespone> {
    DESCRIBED(RobSongPrepareResponse)
};
class RobSongPreparePush final
    : public RobSongCommad<Protos::GPreparePush, &RobSongView::PreparePush> {
    DESCRIBED(RobSongPreparePush)
};
class RobSongGameStartPush final
    : public RobSongCommad<Protos::GGameStartPush, &RobSongView::GameStartPush> {
    DESCRIBED(RobSongGameStartPush)
};
class RobSongGrabResponse final
    : public RobSongCommad<Protos::GrabResponse, &RobSongView::SongGrabResponse> {
    DESCRIBED(RobSongGrabResponse)
};
// Carries the steps of the game as events, which RobSongView tells apart by their Topic.
class RobSongGEventPush final
    : public RobSongCommad<Protos::GEventPush, &RobSongView::SongGEventPush> {
    DESCRIBED(RobSongGEventPush)
};
class RobSongGameFinishPush final
    : public RobSongCommad<Protos::GGameFinishPush, &RobSongView::SongGameFinishPush> {
    DESCRIBED(RobSongGameFinishPush)
};
