/*
 * Describes both records of the header, naming all members in declaration order; a new column has
 * to be entered in both places.
 */
#include "config/tables/rows/PackageRows.h"

DESCRIBE(CFG_Vantor_Google_Package, Record,
         FIELDS(id, package_type, package_id, package_name, is_full, resource_name))
DESCRIBE(CFG_Vantor_device, Record,
         FIELDS(id, device_id, device_name, device_cpu, device_company, device_ram, device_memory,
                device_screen_size, device_screen_ratio, device_system, device_setting,
                device_status))
