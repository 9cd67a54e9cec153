namespace Kr;

/// <summary>Marks the building of an extension for the tools that make the world. The game itself doesn't read it.</summary>
[Unused]
public sealed class KrHomebaseExtensionBakeReference : Component
{
    public KrEVOStage evoStage;

    /// <summary>The tile of the world on which it stands.</summary>
    public int xCoord;
    public int zCoord;
    public bool gasstation;
}
