// RankBoard: the board of a thing in a room with the best of a ranking. Its cells stand below "rank/paihangbang", three in
// a row: place, name and result. The last row is the user's own, once they have a place.
#pragma once

class RankSyncHttp;
enum class TimeRankEnum;

namespace RankBoard {
void Show(const Node& thing, const RankSyncHttp& ranking, TimeRankEnum result); // if it has one
}
