namespace Kr.Persistence;

/// <summary>On the root of a tile in the scenes of whoever builds the world: says which tile it is and what it sounds like.</summary>
public sealed class KrTileCreator : Component
{
    private const int NoTile = -9999;

    [Unused] public int xID = NoTile, zID = NoTile, evoStage = 1;
    [Unused] public SceneObject? roadParent, unsortedParent;
    [Unused] public SoundClip? daytimeAtmoClip, nighttimeAtmoClip;
    [Unused] public string daytimeAtmoPath = "", nighttimeAtmoPath = "";
}
