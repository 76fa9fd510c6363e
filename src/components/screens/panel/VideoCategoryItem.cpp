/*
 * Ties one tab to one shelf of films: SetData fills the tab, and turning it on asks the panel for
 * the shelf by its id.
 */
#include "components/screens/panel/VideoCategoryItem.h"

#include "components/screens/VideoCategory.h"
#include "components/screens/panel/WatchMovieVideoMono.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"

DESCRIBE(VideoCategoryItem, Behaviour, FIELDS(m_thisToggle, m_text), METHODS(OnChosen))

void VideoCategoryItem::SetData(const Ref<WatchMovieVideoMono>& panel,
                                const Shared<VideoCategory>& category, int index) {
    panel_ = panel;
    m_data = category;
    ShowTranslated(m_text, category->video_category_name);
    m_thisToggle->tappedAgain.Add({panel, &WatchMovieVideoMono::AskAgain});
    // The first tab starts out chosen. It is turned on last, as OnChosen needs both panel_ and
    // m_data.
    if (index == 0)
        m_thisToggle->SetOn(true);
}

void VideoCategoryItem::OnChosen(bool isOn) {
    if (isOn && m_data)
        panel_->ShowSystemPage(m_data->video_category_id);
}
