using System.IO.Compression;
using System.Text;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.Persistence;
using Kr.UI;
using Question = Kr.UI.KrUIConfirmWindow.KrUIConfirmWindowData;

namespace Game.Tests;

/// <summary>
/// Computers that share companies through a folder. The ground of each company tells all that was done in it, by whomever: so a test sees
/// from what a company has come, without asking the game.
/// </summary>
public abstract class CloudFixture : ServiceFixture
{
    protected const string Ground = "gr_0_0.td";

    private bool isFetching;

    private readonly IKrGameServicesPlatform platformBefore = KrGameServices.Platform;

    protected CloudFixture()
    {
        Here = Folders.Persistent; // the fixture has just made it
        KrGameServices.Platform = Services = new FolderGameServices(Cloud);
        KrEvents.CloudSaveInProgress += OnSaving;
        KrEvents.CloudSyncFinished += OnSynced;
        KrEvents.CloudSyncAllActive += OnFetching;
        SignIn();
    }

    protected string Here { get; }

    protected string There { get; } = Directory.CreateTempSubdirectory("there").FullName;

    protected string Cloud { get; } = Directory.CreateTempSubdirectory("cloud").FullName;

    protected FolderGameServices Services { get; }

    /// <summary>What the services have told the game.</summary>
    protected List<string> Told { get; } = [];

    /// <summary>The last one that was asked, if it gives a choice.</summary>
    protected Question? Asked => Windows.OfType<Question>().LastOrDefault(static window => window.dataType == Question.DataType.Confirm);

    public override void Dispose()
    {
        Services.Finish(TimeSpan.FromSeconds(5));
        KrEvents.CloudSaveInProgress -= OnSaving;
        KrEvents.CloudSyncFinished -= OnSynced;
        KrEvents.CloudSyncAllActive -= OnFetching;
        KrGameServices.Platform = platformBefore;
        Folders.Persistent = Here;
        Directory.Delete(Cloud, true);
        PlayersFolder.Delete(There);
        base.Dispose();
    }

    protected static void SignIn()
    {
        bool isIn = false;
        KrGameServices.Authenticate(() => isIn = true);
        Await(() => isIn);
    }

    protected static void Empty(string folder)
    {
        PlayersFolder.Delete(folder);
        Directory.CreateDirectory(folder);
    }

    /// <summary>Goes to another computer, where the game begins anew.</summary>
    protected static void Move(string folder)
    {
        Folders.Persistent = folder;
        Preferences.Reload();
        foreach (KrProfileSlot slot in (KrProfileSlot[])[KrProfileSlot.Slot01, KrProfileSlot.Slot02, KrProfileSlot.Slot03])
            KrProfileManager.CreateProfileFolder(KrProfileManager.GetProfilePath(slot));
        KrProfileManager.SetInitialValues();
    }

    /// <summary>Plays the company in a slot, or founds one there, and leaves it. Money and ground tell the same.</summary>
    protected static void Play(int money, KrProfileSlot slot = KrProfileSlot.Slot01, bool usesCloud = true, string name = "Firm",
        float seconds = 0)
    {
        KrProfileManager.SetActiveSlot(slot);
        Profile.AdjustPlayerMoney(money - Profile.PlayerMoney);
        Profile.useCloudSync = usesCloud;
        Profile.companyName = name;
        Profile.Data.PlayerStats.overallTime += seconds;
        string done = $"{ReadDone(KrProfileManager.ActiveFiles!)} {money}";
        KrProfileManager.ActiveFiles!.Write(Ground, stream => stream.Write(Encoding.UTF8.GetBytes(done)));
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        KrProfileManager.SetInitialValues();
    }

    /// <summary>Sends a company to the cloud. False when it was refused or failed.</summary>
    protected bool Upload(KrProfileSlot slot = KrProfileSlot.Slot01)
    {
        int before = Told.Count;
        KrGameServices.SaveCloudProfile(slot);
        Await(() => Told.Count >= before + 2);
        return Told[before + 1] == "saving False False";
    }

    /// <summary>Sends a company to the cloud, where another one is in its place: the game asks at once.</summary>
    protected void BeRefused()
    {
        Windows.Clear();
        Assert.False(Upload());
        Await(() => Asked is not null);
        AwaitSync();
    }

    protected void Synchronise()
    {
        Windows.Clear();
        KrGameServices.SyncAllSavegames();
        AwaitSync();
    }

    /// <summary>Waits until the game has fetched all companies and asked what it has to ask.</summary>
    protected void AwaitSync()
    {
        Await(() => !isFetching || Asked is not null); // it waits for an answer whether to fetch anything
        Await(() => !KrAdministration.GameLoading);
    }

    /// <summary>Answers the question which company stays, and waits until all has followed from it.</summary>
    protected void Answer(bool takesOther) =>
        Answer(Asked!.choices[takesOther ? 1 : 0].Action!, isSent: takesOther || UsesCloud);

    protected void KeepBoth() => Answer(Asked!.actionAccept!, isSent: UsesCloud);

    private static bool UsesCloud => KrProfileManager.GetProfile(KrProfileSlot.Slot01).useCloudSync;

    /// <summary>Closes the question with Escape, B or its button.</summary>
    protected void DecideLater()
    {
        Action later = Asked!.actionCancel!;
        Windows.Clear();
        later();
    }

    /// <param name="answer">What the player has pressed.</param>
    /// <param name="isSent">The company that it leaves in place goes to the cloud, too.</param>
    private void Answer(Action answer, bool isSent)
    {
        int before = Told.Count;
        Windows.Clear();
        answer();
        Await(() => Told.Count >= before + (isSent ? 3 : 1)); // synced, saving, saved
    }

    /// <summary>Deletes a company, here and in the cloud.</summary>
    protected void Delete(KrProfileSlot slot = KrProfileSlot.Slot01)
    {
        int before = Told.Count;
        KrProfileManager.DeleteProfile(slot);
        KrGameServices.DeleteCloudProfile(slot);
        Await(() => Told.Count > before);
    }

    /// <summary>Money of the company in a slot, and all that was done in it; 0 and nothing for an empty slot.</summary>
    protected static (int Money, string Done) Look(KrProfileSlot slot = KrProfileSlot.Slot01)
    {
        KrProfile company = Reload(slot);
        (int, string) seen = company.newProfile ? (0, "") : (company.PlayerMoney, ReadDone(KrProfileManager.ActiveFiles!));
        KrProfileManager.SetInitialValues();
        return seen;
    }

    /// <summary>What was done in the companies that lie in a folder of the cloud.</summary>
    protected static string[] DoneIn(string folder) => Directory.Exists(folder)
        ? [.. Directory.GetFiles(folder, "*.savegame").Select(ReadCompany).OfType<CompanyPackage>().Select(DoneIn)]
        : [];

    protected string[] SetAside => DoneIn(Path.Combine(Cloud, "Set aside"));

    private static string DoneIn(CompanyPackage company) => Encoding.UTF8.GetString(company.Files[Ground]);

    private static CompanyPackage? ReadCompany(string path)
    {
        try
        {
            using ZipArchive archive = ZipFile.OpenRead(path);
            using var company = new MemoryStream();
            using (Stream packed = archive.GetEntry("company.krp")!.Open()) packed.CopyTo(company);
            return CompanyPackage.Open(company.ToArray());
        }
        catch (InvalidDataException) { return null; }
    }

    private static string ReadDone(KrSlotFiles files)
    {
        using Stream? stream = files.OpenRead(Ground);
        return stream is null ? "" : new StreamReader(stream).ReadToEnd();
    }

    private void OnSaving(KrCloudSaveInProgressArgs args) => Told.Add($"saving {args.inProgress} {args.error}");

    private void OnSynced(KrCloudSyncFinishedArgs args)
    {
        isFetching = false;
        Told.Add($"synced {args.success}");
    }

    private void OnFetching(KrCloudSyncAllActiveArgs args) => isFetching = args.inProgress;
}
