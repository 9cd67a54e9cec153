using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>The company in one slot, and the one truth about its player.</summary>
public sealed partial class KrProfile : ISerializableData, IEquatable<KrProfile>
{
    /// <summary>The portraits. The member names are part of the pictures' names.</summary>
    public enum CharacterIcon { Character01 = 1, Character02, Character03, Character04, Character05, Character06 }

    /// <summary>A damaged profile was replaced by a backup. Whoever tells the player clears it.</summary>
    public static bool autoRestoreDone;

    /// <summary>Made now, not read from a file.</summary>
    public readonly bool newProfile;

    /// <summary>
    /// The slot may hold a company, but its files are locked or on a disk that is away. Nothing is known of it, and nothing may replace it.
    /// </summary>
    public bool IsOutOfReach { get; init; }

    /// <summary>It is out of reach because a later version of the game has saved it.</summary>
    public bool IsOfLaterGame { get; init; }

    public string gameVersion = "0.01";
    public string profileName = "New Profile";
    public string companyName = "Tarrow.";
    public Color32 companyColor = new(1, 1, 1, 1);
    public KrProfileSlot profileSlot;
    public bool useCloudSync;
    public CharacterIcon character = CharacterIcon.Character01;

    private const float FirstVersionOfThisCountry = 2.9f;

    private double profileTimer;

    public KrProfile() { }

    public KrProfile(bool newProfile)
    {
        this.newProfile = newProfile;
        if (!newProfile) return;
        KrFirebase.SetUserProperty("Gekaufte_Fahrzeuge", 0);
        KrFirebase.SetUserProperty("IAP_Gekauft", 0);
        Data.PlayerStats.maximumBalance = Data.PlayerStats.minimumBalance = Data.money;
    }

    public PlayerData Data { get; private set; } = new();

    /// <summary>Version of the file that this profile comes from: main and sub version as one decimal number.</summary>
    public float ProfileVersion { get; set; } = 0.1f;

    /// <summary>
    /// The company worked in the country of earlier versions, where roads, rivers and yards lay elsewhere: its places mean nothing here.
    /// </summary>
    internal bool IsFromFormerCountry => !newProfile && ProfileVersion < FirstVersionOfThisCountry;

    public int IAPs_Bought { get; set; }

    public int PlayerMoney => Data.money;

    [Unused] public int PlayerExperience => Data.Experience;

    public int PlayerLevel => Data.Level;

    public float PlayerEcoCycleTime => Data.ecoCycleTime;

    public uint PlayerEcoCycleCount => Data.ecoCycleCount;

    public float PlayerEcoCycleDuration => Data.ecoCycleDuration;

    public float PlayerNewEcoCycleDuration => Data.newEcoCycleDuration;

    public KrEVOStage PlayerUnlockedEVOStage { get => Data.unlockedEvoStage; set => Data.unlockedEvoStage = value; }

    public KrEVOStage PlayerUnlockedEvoStageBarriers { get => Data.unlockedEvoStageBarriers; set => Data.unlockedEvoStageBarriers = value; }

    public List<Mission.KrBuildingType> PlayerUnlockedBuildingTypes
    {
        get => Data.unlockedBuildingTypes;
        set => Data.unlockedBuildingTypes = value;
    }

    /// <summary>Seconds since the last save.</summary>
    public float PlayedTime { get; private set; }

    public float TotalPlayedTime => PlayedTime + Data.PlayerStats.overallTime;

    public static KrProfile CreateInstance() => new();

    public static string GetCharacterIconResourcePath(CharacterIcon character, bool large) =>
        $"UI/Characters/{(large ? "512x512_" : "128x128_")}{character}";

    public string GetCurrentCharacterIconResourcePath(bool large) => GetCharacterIconResourcePath(character, large);

    /// <summary>
    /// As a player knows the company: many keep the name that it is offered with. One from elsewhere may have any name, also with marks
    /// that would change the text round it.
    /// </summary>
    internal string Names => (companyName.Length > 0 ? $"{profileName} ({companyName})" : profileName).Replace("<", "");

    public override string ToString() => $"{profileName} works at {companyName}";

    /// <summary>Called each frame while a game runs.</summary>
    public void UpdateTimeTracking()
    {
        PlayedTime = (float)(Clock.UnscaledNow - profileTimer);
        if (KrAdministration.GamePaused) return;
        if (!KrAchievementManager.AchievementUnlocked(KrAchievements.PlayedTime))
            KrAchievementManager.IncreaseAchievement(KrAchievements.PlayedTime, Clock.Delta);
        if (KrFinanceBank.CurrentLoan is { } loan) loan.ActiveTime += Clock.Delta;
    }

    /// <summary>Begins to count anew; the time played until now goes to the statistics, if wanted.</summary>
    public void ResetTimeTracking(bool updateStats)
    {
        if (updateStats)
        {
            Data.PlayerStats.currentSessionTime += PlayedTime;
            Data.PlayerStats.overallTime += PlayedTime;
        }
        PlayedTime = 0;
        profileTimer = Clock.UnscaledNow;
    }
}
