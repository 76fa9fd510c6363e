/*
 * Draws each remaining cell again from the record with the same index, creating none.
 */
#include "avatar/formshell/CommonList.h"

namespace VantaClient {

DESCRIBE(CommonList, BaseListPanel)

void CommonList::Refresh() {
    for (std::size_t i = 0; i < m_ItemList.size(); ++i)
        if (m_ItemList[i])
            RenderList(m_ItemList[i], m_ItemDataList[i]);
}

} // namespace VantaClient
