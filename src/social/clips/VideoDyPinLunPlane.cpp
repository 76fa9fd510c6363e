/*
 * Fills each row with the comment of the same index, along with its post.
 */
#include "social/clips/VideoDyPinLunPlane.h"

#include "engine/controls/ListRow.h"

DESCRIBE(VideoDyPinLunItem, SaidRow)
DESCRIBE(VideoDyPinLunPlane, PinLunPlane)

void VideoDyPinLunPlane::ShowRow(const Ref<engine::ListRow>& row, int index) {
    row->Get<VideoDyPinLunItem>()->SetData(post_, pages_.rows[std::size_t(index)]);
}
