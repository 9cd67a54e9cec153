using System.Security.Cryptography;
using Kr;
using Kr.Core;
using Kr.Engine;
using Kr.Persistence;

namespace Game.Tests;

/// <summary>Gives a test its own folder of saved games, and a company with a diary.</summary>
public abstract class SaveFixture : IDisposable
{
    private readonly string folderBefore = Folders.Persistent;

    protected SaveFixture()
    {
        // In memory where that is possible: then a kill hits the moving of files as often as the writing.
        string parent = Directory.Exists("/dev/shm") ? "/dev/shm" : Path.GetTempPath();
        Folders.Persistent = Directory.CreateDirectory(Path.Combine(parent, "save" + Guid.NewGuid())).FullName;
        Log.Received += OnLogged;
        GameLoop.Reset();
        KrAdministration.CurrentState = KrAdministration.State.None;
        KrAnalytics.trackingEnabled = true; // as when the program starts
        KrGameSettings.DataInstance = new(); // before there is an economy that would hear of it
        AddManagers();
        KrProfile.autoRestoreDone = false;
        Preferences.Reload();
        KrProfileManager.Init();
    }

    protected CompanyDiary Diary { get; } = new();

    protected List<string> Logged { get; } = [];

    protected static KrProfile Profile => KrProfileManager.ActiveProfile;

    public virtual void Dispose()
    {
        Diary.Dispose();
        KrAdministration.CurrentState = KrAdministration.State.None;
        KrManagerBase.managerList = [];
        GameLoop.Reset();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Undefined);
        Log.Received -= OnLogged;
        Preferences.Reload();
        PlayersFolder.Delete(Folders.Persistent);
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

    /// <summary>The same company as a later version of the game would save it, or hand it on.</summary>
    protected static byte[] OfLaterGame(byte[] company)
    {
        const int VersionMain = 8;
        byte[] later = [.. company];
        later[VersionMain]++;
        int end = later.Length - SHA256.HashSizeInBytes;
        bool isPackage = SHA256.HashData(company.AsSpan(0, end)).AsSpan().SequenceEqual(company.AsSpan(end));
        if (isPackage) SHA256.HashData(later.AsSpan(0, end), later.AsSpan(end));
        return later;
    }

    protected static void Frames(int count)
    {
        for (; count > 0; count--)
        {
            GameLoop.Frame(Clock.Step);
            GameLoop.EndFrame();
        }
    }

    private void OnLogged(LogMessage message) => Logged.Add(message.Text);

    /// <summary>What a company needs to live. Four levels make a career here.</summary>
    private static void AddManagers()
    {
        IdleManager.Add<KrAdministration>(m => m.isDevBuild = m.skipProfileAutoSave = true);
        IdleManager.Add<KrBalancingManager>(m =>
        {
            m.maxPlayerLevel = 3;
            m.experienceTable = [100, 300, 600, 1000];
        });
        IdleManager.Add<KrAchievementManager>(m =>
        {
            m.possibleAchievements = [CountingEvents(KrAchievements.LevelUp), CountingEvents(KrAchievements.EveryMachineTutorial)];
            m.IndexAchievements();
        });
        IdleManager.Add<KrPoolManager>();
        IdleManager.Add<KrEconomyManager>();
    }

    /// <summary>Every event reaches a level.</summary>
    private static KrAchievement CountingEvents(KrAchievements id) =>
        new() { achievementID = id, levels = 9, targetValue = [.. Enumerable.Repeat(1f, 9)] };
}
