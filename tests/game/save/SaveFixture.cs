using Kr;
using Kr.Engine;
using Kr.Persistence;

namespace Game.Tests;

/// <summary>Gives a test its own folder of saved games, and neighbours that note what the company tells them.</summary>
public abstract class SaveFixture : IDisposable
{
    private readonly string folderBefore = Folders.Persistent;

    protected SaveFixture()
    {
        // In memory where that is possible: then a kill hits the moving of files as often as the writing.
        string parent = Directory.Exists("/dev/shm") ? "/dev/shm" : Path.GetTempPath();
        Folders.Persistent = Directory.CreateDirectory(Path.Combine(parent, "save" + Guid.NewGuid())).FullName;
        Log.Received += OnLogged;
        Connect(Neighbours);
        KrGameSettings.DataInstance = new();
        KrProfile.autoRestoreDone = false;
        Preferences.Reload();
        KrProfileManager.Init();
    }

    protected SaveNeighbours Neighbours { get; } = new();

    protected List<string> Logged { get; } = [];

    protected static KrProfile Profile => KrProfileManager.ActiveProfile;

    public void Dispose()
    {
        Connect(new SaveNeighbours());
        KrManagerBase.managerList = [];
        GameLoop.Reset();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Undefined);
        Log.Received -= OnLogged;
        Preferences.Reload();
        Directory.Delete(Folders.Persistent, true);
        Folders.Persistent = folderBefore;
        GC.SuppressFinalize(this);
    }

    /// <summary>Leaves the game and chooses the slot again.</summary>
    protected static KrProfile Reload(KrProfileSlot slot = KrProfileSlot.Slot01)
    {
        KrProfileManager.SetInitialValues();
        KrProfileManager.SetActiveSlot(slot);
        return Profile;
    }

    private void OnLogged(LogMessage message) => Logged.Add(message.Text);

    private static void Connect(SaveNeighbours neighbours)
    {
        KrProfileLinks.Game = neighbours;
        KrProfileLinks.Economy = neighbours;
        KrProfileLinks.Balancing = neighbours;
        KrProfileLinks.Achievements = neighbours;
        KrProfileLinks.Fleet = neighbours;
        KrProfileLinks.Missions = neighbours;
        KrProfileLinks.Notices = neighbours;
        KrProfileLinks.Analytics = neighbours;
    }
}
