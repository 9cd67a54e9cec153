/*
 * Declares four chunk lists, numbered 0 to 3 by their attributes, and adds no logic of its own to
 * the base class.
 */
namespace Kr.FileSystem;

/// <summary>The texts of the game in all languages.</summary>
[DataFileAttr("data", 1, 1)]
public sealed class KrLocalizationData : KrFile
{
    [DataChunkListAttr(0)] public KrFileDataList date { get; } = new();
    [DataChunkListAttr(1)] public KrFileDataList languageIndices { get; } = new();
    [DataChunkListAttr(2)] public KrFileDataList ids { get; } = new();
    [DataChunkListAttr(3)] public KrFileDataList languages { get; } = new();
}
