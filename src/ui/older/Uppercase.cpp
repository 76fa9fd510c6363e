/*
 * Reads the label's text and writes it back through ToUpper; without a label nothing happens.
 */
#include "ui/older/Uppercase.h"

#include "engine/ui/Label.h"

DESCRIBE(Uppercase, Behaviour)

void Uppercase::FirstRun() {
    if (auto text = Get<engine::Label>())
        text->SetText(engine::ToUpper(text->Text()));
}
