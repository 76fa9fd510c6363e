#include "games/singing/SingDataMono.h"

DESCRIBE(SingDataMono, Behaviour)

void SingDataMono::UpdataHeadUI() { NotYetBuilt(); }
void SingDataMono::UpDataSingList() { NotYetBuilt(); }
