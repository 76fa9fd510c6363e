/*
 * Registers the text classes and links pages to languages: a page that opens or closes is handed
 * to MultipleLanguageManager, so pages needn't do it themselves. It has to run before the first
 * page opens, whose event would otherwise go unheard.
 */
#include "config/Classes.h"

#include "config/language/MultipleLanguageManager.h"
#include "config/language/MultipleLanguageText.h"
#include "core/events/Watcher.h"
#include "ui/mvc/BaseView.h"

using brask::uikit::BaseView;
using MultipleLanguage::MultipleLanguageManager;

void RegisterConfigClasses() {
    engine::RegisterTypes<MultipleLanguageText, MultipleLanguageTextCeShi>();
    Watcher::On(BaseView::PageOpens, {[](const Ref<Node>& page) {
                    MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(page);
                }});
    Watcher::On(BaseView::PageCloses, {[](const Ref<Node>& page) {
                    MultipleLanguageManager::GetInstance()->ExitLanguageUIPrefab(page);
                }});
}
