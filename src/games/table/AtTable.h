// AtTable: what rooms are like in which a game is played on chairs. Its page has the top of the screen, and a way out; whoever
// loses the link may come back to their chair:
//
//   RoomKind::Add(MSceneType::WHOISSPY,
//                 AtTable({.comeIn = &GameProcedure::ComeIn, .game = &GameBase::Make<WISGame>}));
#pragma once

#include "room/RoomKind.h"

inline RoomKind AtTable(RoomKind kind) {
    kind.lacks |= RoomKind::NotInGames | RoomButtons::Jump | RoomButtons::Out | RoomButtons::Top;
    kind.people = RoomKind::Drawn;
    kind.back = RoomKind::Restored;
    if (!kind.offer)
        kind.offer = "您之前参与的游戏正在进行中,是否继续游戏?";
    return kind;
}
