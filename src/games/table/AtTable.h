// AtTable: what rooms are like in which a game is played on chairs. Its page has the top of the screen, and a way out; whoever
// loses the link may come back to their chair:
//
//   RoomKind::Add(MSceneType::WHOISSPY, AtTable({.begin = &GameProcedure::Begin,
//                                                .game = &GameBase::Make<WISGame>,
//                                                .offer = "您之前参与的谁是卧底游戏正在进行中,是否继续游戏?"}));
#pragma once

#include "room/RoomKind.h"

inline RoomKind AtTable(RoomKind kind) {
    kind.joinsItself = kind.opensItself = true;
    kind.lacks |= RoomKind::NotInGames | RoomButtons::Jump | RoomButtons::Out;
    kind.hasTop = kind.hidesRewards = true;
    kind.drawsPeople = kind.showsHidden = true;
    kind.back = RoomKind::Back::Offered;
    return kind;
}
