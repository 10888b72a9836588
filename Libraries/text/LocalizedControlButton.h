/*
 * Adds two localization records to the engine's control button and only stores and returns them;
 * setting one neither looks up a text nor changes the title.
 */
#pragma once

#include "engine/widgets/ControlButton.h"
#include "scene_format/LocalizationRecords.h"

/// The control button of scenes, which keeps where its title comes from.
class LocalizedControlButton : public engine::ControlButton {
public:
    static LocalizedControlButton* create() { return engine::create<LocalizedControlButton>(); }

    const LocalizationModel& getLocalizationModel() const { return _localizationModel; }
    void setLocalizationModel(const LocalizationModel& model) { _localizationModel = model; }
    const LocalizationModelV2& getLocalizationModelV2() const { return _localizationModelV2; }
    // The records are independent: this leaves the other one as it was.
    void setLocalizationModelV2(const LocalizationModelV2& model) { _localizationModelV2 = model; }

private:
    LocalizationModel _localizationModel;
    LocalizationModelV2 _localizationModelV2;
};
