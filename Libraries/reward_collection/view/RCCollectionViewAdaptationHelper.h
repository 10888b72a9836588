#pragma once

#include <functional>
#include <string>
#include <unordered_map>

#include "engine/nodes/Node.h"
#include "vorn_utils/QCore/scripts/QuiverNotifyData.h"

namespace rc {

/// Keeps pictures of any size inside the room that their scene gives them, undistorted. A scene may name a zone for
/// that. Where it doesn't, a picture from a file becomes as large as the placeholder that it replaces.
class RCCollectionViewAdaptationHelper {
public:
    /// The zones of a row's cards.
    struct RowState {
        std::unordered_map<int, engine::WeakPtr<engine::Node>> adaptZoneByLevel;
        std::unordered_map<int, bool> iconFittedByLevel;

        void clear() { *this = {}; }
    };

    /// How a scene's placeholder is named: the first name that is a sprite's counts.
    struct DiskSnapshotSpec {
        const char *nodeName, *fallbackNodeName;
        const char* label;
    };

    /// Shows a picture by calling `show`, and fits it to the placeholder unless `show` answers that a zone has done so.
    void showPicture(engine::Node* root, const DiskSnapshotSpec& spec, const std::string& image,
                     const std::string& plist, const std::function<bool()>& show) const;

    // ---- Zones

    /// False when either is missing or has no size.
    static bool fitIconToImageAdaptZone(engine::Node* icon, const engine::Node* zone);

    void handleLevelPopupNotify(const vornutils::QuiverNotifyData& told, const std::function<void()>& close);
    bool isPopupIconFitted() const { return _popupIconFitted; }
    void resetPopupState() { *this = {}; }

    // Levels below 1 and missing nodes change nothing.
    void onRowBindImageAdaptZone(RowState& state, int level, engine::Node* zone) const;
    void onRowIconAtlasUpdated(RowState& state, int level, engine::Node* icon) const;
    bool isRowIconFittedByAdaptZone(const RowState& state, int level) const;
    void markRowIconNotFitted(RowState& state, int level) const;

    // ---- Placeholders

    /// Whether the picture is a file that exists.
    bool isDiskSnapshotImage(const std::string& image, const std::string& plist) const;
    /// No size when there is no such sprite.
    engine::Size getSpriteDisplaySize(engine::Node* root, std::string_view name, std::string_view fallbackName) const;
    void fitSpriteToDisplaySize(engine::Node* root, std::string_view name, std::string_view fallbackName,
                                const engine::Size& size) const;

    /// The placeholder's size, for a picture that is a file.
    engine::Size prepareDiskSnapshotForTemplate(engine::Node* root, const DiskSnapshotSpec& spec,
                                                const std::string& image, const std::string& plist) const;
    void runDiskSnapshotFallbackFitIfNeeded(engine::Node* root, const DiskSnapshotSpec& spec, const engine::Size& size,
                                            bool alreadyFitted) const;

private:
    engine::WeakPtr<engine::Node> _popupAdaptZone;
    bool _popupIconFitted = false;
};

}  // namespace rc
