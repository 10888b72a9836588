#pragma once

#include <string>
#include <vector>

#include "engine/particles/ParticleFrame.h"
#include "particles/modules/Module.h"

namespace PXS {

/// The part of a texture that a particle shows. A particle's size is the picture's width, and its height follows.
struct PXS_PARTICLEQUAD_VERTEX_INFO : engine::ParticleFrame {
    static PXS_PARTICLEQUAD_VERTEX_INFO Create(const engine::Texture* texture, const engine::Rect& rect, bool rotated,
                                               Vec2 offset, const engine::Size& originalSize) {
        return {create(texture, rect, rotated, offset, {originalSize.width, originalSize.width})};
    }
};

/// Which of so many equal pieces a share from 0 to 1 falls into.
inline int PieceAt(float share, int count) {
    return std::min(int(Within(share * float(count), 0, float(count))), count - 1);
}

/// Lets particles run through the tiles of a sheet, or through numbered frames.
struct UVModule : ParticleSystemModule {
    enum Mode { Grid, Frames };
    enum AnimationType { WholeSheet, SingleRow };

    /// Writes where each particle is in the sheet, from 0 to 1 in the order of reading.
    void Update(const Particles& particles, float* sheetIndex, size_t from, size_t to) const;
    /// Looks the numbered frames up, when they have changed. Those that are missing are left out.
    void RefreshFrames(std::vector<PXS_PARTICLEQUAD_VERTEX_INFO>& frames);
    /// At least 1 each.
    void GetNumTiles(int& columns, int& rows) const;

    void CheckConsistency();
    template <class Archive>
    void Transfer(Archive& archive) {
        ParticleSystemModule::Transfer(archive);
        archive.Transfer(frameOverTime, "frameOverTime");
        archive.Transfer(tilesX, "tilesX");
        archive.Transfer(tilesY, "tilesY");
        archive.Transfer(animationType, "animationType");
        archive.Transfer(rowIndex, "rowIndex");
        archive.Transfer(cycles, "cycles");
        archive.Transfer(randomRow, "randomRow");
    }

    int mode = Grid;
    MinMaxCurve frameOverTime;
    float cycles = 1;  ///< In a life.

    int tilesX = 1, tilesY = 1;
    int animationType = WholeSheet;
    int rowIndex = 0;
    bool randomRow = true;

    std::string frameNamePrefix;  ///< A number and ".png" follow.
    int frameStartIndex = 0, frameEndIndex = 0;
    bool framesDirty = true;
};

}  // namespace PXS
