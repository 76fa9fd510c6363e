// Unasked: whether a page may come up by itself now, such as the daily present, an offer, or the wish for a rating. It
// may where people play and only look around, every three minutes and not within a minute of another one; the daily
// present comes at once.
//
//   if (Unasked::MayShow(EnumUIView::CommentView)) Open();
//
// Tests and the tour see no such page, or the one that they name: AppSettings::Set("unasked", "CommentView").
#pragma once

#include "ui/mvc/EnumUIView.h"

class Unasked {
public:
    // Ask once more when an answer was awaited: the user may be elsewhere by then. `kind`: what it is about, where a page
    // shows several things.
    static bool MayShow(EnumUIView page, int kind = 0);
    // By itself. All others wait for a while (GameCustomEvent::HotLimit).
    static void Came(EnumUIView page, int kind = 0);
    static void Went(EnumUIView page, int kind = 0); // it doesn't come back at once

    static void OnHotLimit();
    static void GoWithHub(const Callback<>& leave); // whoever was on their way home, say
};
