namespace Kr.Persistence;

/// <summary>On the root of a tile in the scenes of whoever builds the world: says which tile it is and what it sounds like.</summary>
[Unused]
public sealed class KrTileCreator : Component
{
    private const int NoTile = -9999;

    public int xID = NoTile, zID = NoTile, evoStage = 1;
    public SceneObject? roadParent, unsortedParent;
    public SoundClip? daytimeAtmoClip, nighttimeAtmoClip;
    public string daytimeAtmoPath = "", nighttimeAtmoPath = "";
}
