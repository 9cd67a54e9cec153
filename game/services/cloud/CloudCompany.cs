using System.Globalization;
using Kr.FileSystem;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>What was found in the cloud in the place of a company.</summary>
internal sealed class CloudCompany
{
    private readonly CompanyPackage? package;

    public CloudCompany(byte[] content)
    {
        Content = content;
        package = CompanyPackage.Open(content);
        History = package?.History ?? CompanyHistory.Read(content, []);
    }

    public byte[] Content { get; }

    public CompanyHistory History { get; }

    /// <summary>False for one that is damaged or has not arrived completely.</summary>
    public bool IsWhole => package is not null;

    /// <summary>Tells a player by name, level and money which company it is, and when it was last played.</summary>
    public static string Describe(KrProfile company, CompanyHistory history) => KrText.cloud_company.Translate(company.companyName,
        company.PlayerLevel, MoneyText.Plain(company.PlayerMoney),
        history.Saved.ToLocalTime().ToString("g", KrTextManager.currentLanguage ?? CultureInfo.InvariantCulture));

    public string Describe()
    {
        using var file = new KrProfileFile();
        file.Open(package!.Profile);
        return Describe(file.ProfileData[0]!.GetData<KrProfile>()!, History);
    }
}
