/*
 * Switches two nodes so that just one is active, and stores the searched text before dispatching
 * it, so listeners can already read it through Searched().
 */
#include "hub/team/PlayMatePicker.h"

#include "hub/team/PlayMateType.h"

DESCRIBE(PlayMatePicker, Behaviour, FIELDS(First, Second), METHODS(ShowFirst, Search))

void PlayMatePicker::ShowFirst(bool isFirst) {
    First->SetActive(isFirst);
    Second->SetActive(!isFirst);
}
void PlayMatePicker::Search(const std::string& text) {
    searched_ = text;
    Watcher::Dispatch(PlayMateType::PM_InputFieldEndEdit, text);
}
