using System.Globalization;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>A company as it travels to the cloud or was found there.</summary>
internal sealed class CloudCompany
{
    private const char NoBreak = '\u00A0';

    private KrProfile? profile;

    public CloudCompany(byte[] content)
    {
        Content = content;
        Package = CompanyPackage.Open(content);
        History = Package?.History ?? CompanyHistory.Read(content, []);
    }

    public byte[] Content { get; }

    public CompanyHistory History { get; }

    /// <summary>Null for one that is damaged or has not arrived completely.</summary>
    public CompanyPackage? Package { get; }

    public KrProfile Profile => profile ??= Package!.ReadProfile();

    /// <summary>Tells a player which company it is, how far it has come, and when it was last played.</summary>
    /// <param name="company">With all that is known of it.</param>
    /// <param name="history">Knows the time of the last save.</param>
    /// <param name="time">The format of that time.</param>
    public static string Describe(KrProfile company, CompanyHistory history, string time = "g") => KrText.cloud_company.Translate(
        company.Names, company.PlayerLevel, MoneyText.Plain(company.PlayerMoney),
        history.Saved.ToLocalTime().ToString(time, KrTextManager.currentLanguage ?? CultureInfo.InvariantCulture),
        company.GetFinishedMissionsCount(),
        KrUIStartScreenProfileDetails.GetFormattedTimeString(company.Data.PlayerStats.overallTime).Replace(' ', NoBreak));

    public string Describe(string time = "g") => Describe(Profile, History, time);
}
