/*
 * Writes the translation once, on creation; with empty `data` the label keeps its text.
 */
#include "ui/older/TMPTextInput.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"

DESCRIBE(TMPTextInput, Behaviour, FIELDS(text, data))

void TMPTextInput::Created() {
    if (!data.empty())
        ShowTranslated(text, data);
}
