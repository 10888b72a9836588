/*
 * Builds the message of a scene file from the scene's text, and the bytes from that message. The
 * text is read in full first, then the nodes, timelines, scripts and batch lists are written in
 * turn. The writers share one string table and one value reader, both tied to the message inside
 * the result.
 */
#include "scenes/Compiler.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>

#include "scenes/writing/BuilderScene.h"
#include "scenes/writing/ScriptWriter.h"
#include "scenes/writing/TimelineWriter.h"

namespace scenes {

CompiledScene compileScene(const std::string& path, std::string_view text, Content& content) {
    const SceneText scene = readSceneText(text);
    const bool isBuilderScene = scene.extension == "ccbi";
    if (isBuilderScene) checkBuilderScene(scene);
    CompiledScene result;
    result.extension = scene.extension;
    DrovikInfo::VornFile& file = result.file;

    StringTable strings(file);
    ValueReader values(strings, content);
    NodeWriter nodes(values, isBuilderScene);
    nodes.write(scene.root, *file.mutable_root());

    TimelineWriter timelines(scene, nodes, values);
    for (const TimelineText& timeline : scene.timelines) timelines.write(timeline, *file.add_sequences());
    const TimelineText* autoPlay = scene.findTimeline(scene.autoPlay);
    // -1 means that nothing starts by itself. It can't be mistaken for a timeline, as
    // readSceneText refuses ids below 0.
    file.set_autoplaysequenceid(autoPlay ? autoPlay->id : -1);

    ScriptWriter(path, scene, content).write(*file.mutable_quiver(), result.trees);
    for (const std::string& language : scene.languages) file.add_optlans(language);
    for (const auto& [sheet, frames] : scene.batchFrames)
        for (const std::string& frame : frames)
            (*file.mutable_batchvorn()->mutable_frames())[sheet].add_texturename(frame);
    for (const std::string& picture : scene.batchPictures)
        file.mutable_batchvorn()->mutable_textures()->add_texturename(picture);
    return result;
}

std::string toBytes(const DrovikInfo::VornFile& file) {
    std::string bytes;
    {
        // Both streams must be gone before the bytes are returned: their destructors write out
        // what is buffered and cut the string to its true length.
        google::protobuf::io::StringOutputStream stream(&bytes);
        google::protobuf::io::CodedOutputStream coded(&stream);
        // Map fields, such as the frames by sheet, otherwise have no fixed order in the bytes.
        coded.SetSerializationDeterministic(true);
        file.SerializeToCodedStream(&coded);
    }
    return bytes;
}

}  // namespace scenes
