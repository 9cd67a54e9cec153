namespace Kr.Content.World;

/// <summary>Whether lorries leave their tracks on bare ground or asphalt, and along which axis they come in.</summary>
public enum LorryTracks
{
    None,
    AlongZ,
    AlongX,
}
