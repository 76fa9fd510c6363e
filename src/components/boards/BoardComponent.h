// BoardComponent: the base of boards that open a page when somebody uses them. Meanwhile the room's camera is in front of
// the board.
//
//   class DrawPointComponent final
//       : public ComponentUniBase<ObjComponentConfig::DrawPaintSaveData, BoardComponent> {
#pragma once

#include "components/boards/BoardCamera.h"
#include "components/framework/TypedComponent.h"
#include "ui/mvc/GameCustomEvent.h"

class BoardComponent : public TypedComponent {
public:
    // A page that closes in this frame is still there, before the one that opens.
    template <class T>
    static Ref<T> Newest() {
        auto all = Node::FindBehaviours<T>();
        return all.empty() ? nullptr : all.back();
    }

protected:
    // `close` is told when the page closes; the board tells it when it goes itself.
    void OpenPage(GameCustomEvent open, GameCustomEvent close, const Any& page);
    void LookThrough(const Ref<Node>& onScreen,
                     BoardCamera::People people = BoardCamera::People::Seen);
    virtual void OnLeft() {} // the page has closed
    void Destroyed() override;

private:
    void OnPageClosed();

    GameCustomEvent close_ = GameCustomEvent::DEFAULT;
    Ref<BoardCamera> camera_;
};
