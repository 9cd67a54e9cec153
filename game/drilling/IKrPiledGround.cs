namespace Kr.Mission;

/// <summary>A task that leaves pipes and a hole in the ground, both of which go when concrete has been poured into them.</summary>
public interface IKrPiledGround
{
    void RemovePipes();

    /// <summary>Closes the hole.</summary>
    void ResetTerrainHeight();
}
