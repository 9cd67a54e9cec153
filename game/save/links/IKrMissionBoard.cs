namespace Kr.Persistence;

/// <summary>The missions on offer. Implemented by the mission manager.</summary>
public interface IKrMissionBoard
{
    /// <summary>Offers new missions that suit the player's level.</summary>
    void GenerateMissions() { }
}
