// OptionLanguageView: the languages that the server offers. A tap changes everything that shows.
#pragma once

#include "net/http/UntilThere.h"

class LanguageData;

class OptionLanguageView final : public Behaviour {
    DESCRIBED(OptionLanguageView)

    void CreateLanguageItem();
    void BackFun();

private:
    void ShowRows(const List<Shared<LanguageData>>& languages);
    void Choose(const std::string& language);
    void ShowChosen();

    Ref<Node> obj_languageItem, tran_languagePar;
    UntilThere languages_{this};
};
