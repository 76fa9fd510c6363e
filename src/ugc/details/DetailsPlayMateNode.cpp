/*
 * Gives each button from the template a click handler that logs its number, counted from 1, and
 * shows a toast that this isn't open yet.
 */
#include "ugc/details/DetailsPlayMateNode.h"

#include "engine/controls/Button.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(DetailsPlayMateNode, Behaviour, FIELDS(friendjoins))

void DetailsPlayMateNode::FirstRun() {
    for (int i = 0; i < int(friendjoins.size()); ++i)
        friendjoins[std::size_t(i)]->clicked.Add({this, [=, this] { Click(i + 1); }});
}

void DetailsPlayMateNode::Click(int number) {
    Log::Info("play-mate " + ToText(number));
    Toast("暂未开放", 1.5f);
}
