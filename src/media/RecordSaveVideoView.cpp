#include "media/RecordSaveVideoView.h"

DESCRIBE(RecordSaveVideoView, MoxForm)

void RecordSaveVideoView::ShowRelase(const std::string&, float, float) { NotYetBuilt(); }
