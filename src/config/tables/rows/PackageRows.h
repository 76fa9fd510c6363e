// PackageRows: what the client itself is made of: devices, packages.
#pragma once

struct CFG_Vantor_Google_Package final : Record {
    DESCRIBED(CFG_Vantor_Google_Package)
    Text id, package_type, package_id, package_name, is_full, resource_name;
};

struct CFG_Vantor_device final : Record {
    DESCRIBED(CFG_Vantor_device)
    Text id, device_id, device_name, device_cpu, device_company, device_ram, device_memory,
        device_screen_size, device_screen_ratio, device_system, device_setting, device_status;
};
