namespace Kr.Persistence;

/// <summary>What the company knows of the running program. Implemented by the administration.</summary>
public interface IKrGameState
{
    bool GameStarted => false;

    bool GamePaused => false;

    bool DevelopmentBuild => false;

    string GameVersion => "0.1.0.001";

    /// <summary>Asks for a save; <paramref name="immediately"/> does not wait for the end of the frame.</summary>
    void SaveProfile(bool requestCloudSync, bool immediately) { }
}
