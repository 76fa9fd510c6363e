#include "config/Classes.h"

#include "config/language/MultipleLanguageText.h"

void RegisterConfigClasses() {
    engine::RegisterTypes<MultipleLanguageText, MultipleLanguageTextCeShi>();
}
