#include "hub/DataReportCtr.h"

DESCRIBE(DataReportCtr, CSingletion<DataReportCtr>)

void DataReportCtr::ReportroomStayReport(const std::string&, float) { NotYetBuilt(); }
