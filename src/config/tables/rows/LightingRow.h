// LightingRow: how a scene is lit and what is done to its picture. Each value that can be off has a switch, "_use".
#pragma once

// Keeps a scene's whole light and picture setup in one flat record, every column of it Text,
// switches and numbers included. Switches come in two levels: color_adjustments_use stands over a
// group, and ca_contrast_use over the single value ca_contrast, so a reader has to look at both
// before using the value. Fog has fog_open as its switch instead of a "_use" column. The lights
// for people come as three sets of columns: without a suffix, with _1 and with _2.
struct CFG_Vantor_Lighting_Setting final : Record {
    // Take a value's name and append "_use" to get its switch: v_rounded_use is itself a value, so
    // its switch is v_rounded_use_use. The channel mixer has 3 x 3 values with a switch each, 18
    // columns, besides channel_mixer_use.
    DESCRIBED(CFG_Vantor_Lighting_Setting)
    Text id, light_use, light_position, light_rotation, color, intensity, strength, culling_mask,
        people_light_use, people_light_rotation, people_light_color, people_intensity,
        people_light_use_1, people_light_rotation_1, people_light_color_1, people_intensity_1,
        people_light_use_2, people_light_rotation_2, people_light_color_2, people_intensity_2,
        sky_material_id, skybox_material_model, environment_lighting_resource_type,
        intesity_multiplier, ambient_color, source_sky_color, source_equator_color,
        source_ground_color, reflections_source_type, cubemap_ab, reflections_intensity_multiplier,
        fog_open, fog_color, fog_type, fog_start, fog_end, halo_strength, flare_fade_speed,
        flare_strength, tonemapping_use, tonemapping_mode_use, tonemapping_mode, color_lookup_use,
        lookup_texture_use, lookup_texture_name, contribution_use, contribution,
        color_adjustments_use, ca_post_exposure_use, ca_post_exposure, ca_contrast_use, ca_contrast,
        ca_color_filter_use, ca_color_filter, ca_hue_shift_use, ca_hue_shift, ca_saturation_use,
        ca_saturation, white_balance_use, wb_temperature_use, wb_temperature, wb_tint_use, wb_tint,
        bloom_use, b_threshold_use, b_threshold, b_intensity_use, b_intensity, b_resolution_use,
        b_resolution, b_scatter_use, b_scatter, b_tint_use, b_tint, b_clamp_use, b_clamp,
        b_high_quality_filtering_use, b_high_quality_filtering, b_skip_iteraions_use,
        b_skip_iteraions, vignette_use, v_color_use, v_color, v_intensity_use, v_intensity,
        v_smoothness_use, v_smoothness, v_rounded_use_use, v_rounded_use, channel_mixer_use,
        channel_mixer_red_r_use, channel_mixer_red_r, channel_mixer_red_g_use, channel_mixer_red_g,
        channel_mixer_red_b_use, channel_mixer_red_b, channel_mixer_green_r_use,
        channel_mixer_green_r, channel_mixer_green_g_use, channel_mixer_green_g,
        channel_mixer_green_b_use, channel_mixer_green_b, channel_mixer_blue_r_use,
        channel_mixer_blue_r, channel_mixer_blue_g_use, channel_mixer_blue_g,
        channel_mixer_blue_b_use, channel_mixer_blue_b, split_toning_use, st_shadows_use,
        st_shadows, st_highlights_use, st_highlights, st_balance_use, st_balance,
        lift_gamma_gain_use, lift_use, lift, gamma_use, gamma, gain_use, gain;
};
