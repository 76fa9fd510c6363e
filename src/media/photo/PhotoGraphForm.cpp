#include "media/photo/PhotoGraphForm.h"

void PhotoGraphForm::SetCloseCallBack(const Callback<>&, bool) { NotYetBuilt(); }
