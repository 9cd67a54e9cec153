using System.Globalization;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>A company as it travels to the cloud or was found there.</summary>
internal sealed class CloudCompany
{
    private const char NoBreak = '\u00A0';

    private readonly CompanyPackage? package;

    /// <summary>Read by the game's own thread: a profile asks managers what it needs to know.</summary>
    private readonly Lazy<KrProfile?> profile;

    public CloudCompany(byte[] content)
    {
        Content = content;
        package = CompanyPackage.Open(content);
        profile = new(() => package?.ReadProfile());
        History = package?.History ?? CompanyHistory.Read(content, []);
        IsOfLaterGame = package is null && KrSerializableObjectManager.IsOfLaterGame(content);
    }

    public byte[] Content { get; }

    public CompanyHistory History { get; }

    /// <summary>Null for one that is damaged, has not arrived completely, or is for a later version of the game.</summary>
    public CompanyPackage? Package => profile.Value is null ? null : package;

    /// <summary>Only a later version of the game can read it. Nothing may replace it.</summary>
    public bool IsOfLaterGame { get; }

    /// <summary>Only to be read where there is a <see cref="Package"/>.</summary>
    public KrProfile Profile => profile.Value!;

    /// <summary>Tells a player which company it is, how far it has come, and when it was last played.</summary>
    public static string Describe(KrProfile company, CompanyHistory history) =>
        KrText.cloud_company.Translate(Facts(company, history, "g"));

    public string Describe() => Describe(Profile, History);

    /// <summary>Tells a player why it can't be taken up.</summary>
    /// <param name="here">The company that has its place on this computer.</param>
    public string WhyUnreadable(string here) =>
        IsOfLaterGame ? $"{here}: {KrText.startScreen_laterGameText.Translate()}" : KrText.cloud_unreadable.Translate(here);

    /// <summary>The same, and what differs from another state of the company stands out.</summary>
    public string Compare(CloudCompany other)
    {
        string time = Describe() == other.Describe() ? "G" : "g"; // then it is seconds that tell them apart
        object[] facts = Facts(Profile, History, time), others = Facts(other.Profile, other.History, time);
        for (int i = 0; i < facts.Length; i++)
            if (!facts[i].Equals(others[i])) facts[i] = KrUIHelper.GetColoredString($"{facts[i]}", KrUIHelper.COLOR_YELLOW);
        return KrText.cloud_company.Translate(facts);
    }

    /// <param name="company">With all that is known of it.</param>
    /// <param name="history">Knows the time of the last save.</param>
    /// <param name="time">The format of that time.</param>
    private static object[] Facts(KrProfile company, CompanyHistory history, string time) =>
    [
        company.Names,
        company.PlayerLevel,
        MoneyText.Plain(company.PlayerMoney),
        history.Saved.ToLocalTime().ToString(time, KrTextManager.currentLanguage ?? CultureInfo.InvariantCulture),
        company.GetFinishedMissionsCount(),
        KrUIStartScreenProfileDetails.GetFormattedTimeString(company.Data.PlayerStats.overallTime).Replace(' ', NoBreak),
    ];
}
