using System.Globalization;
using System.Text;
using static Kr.KrQualitySettings;

namespace Kr;

/// <summary>
/// Finds the quality that suits the graphics card, until the player chooses one: from a service if there is one, otherwise from a short
/// table.
/// </summary>
public static class KrAutoQuality
{
    /// <summary>Parts of the names of cards that can't draw everything sixty times a second.</summary>
    private static readonly (string Name, KrGraphicSettings Quality)[] slowCards =
    [
        ("UHD Graphics", KrGraphicSettings.Medium), ("Iris", KrGraphicSettings.Medium), ("HD Graphics", KrGraphicSettings.Low),
    ];

    private static bool requestSend;

    private static string Address => ServiceSettings.Get("quality", "url").TrimEnd('/') + "/dv3/get_quality_android.php";

    /// <summary>Once in a run, and not for a player who has chosen.</summary>
    public static void RequestQuality()
    {
        if (requestSend || KrPlayerPrefs.HasKey(CUSTOM_QUALITY_SET) || !TryGetPayload(out string payload)) return;
        requestSend = true;
        if (ServiceSettings.IsSafe(Address))
            ServiceRoutines.Start(KrAdministration.GetStringFromServer(GetRequestUrl(payload), OnServerResponse));
        else if (Array.Find(slowCards, static card => KrDeviceSpecs.graphicsDeviceName.Contains(card.Name)) is { Name: not null } slow)
            SetDefaultQualitySetting(slow.Quality);
    }

    /// <summary>The name of the graphics card, as the service wants it.</summary>
    public static bool TryGetPayload(out string payload)
    {
        payload = Convert.ToBase64String(Encoding.UTF8.GetBytes(KrDeviceSpecs.graphicsDeviceName));
        return payload.Length > 0;
    }

    public static string GetRequestUrl(string payload) => $"{Address}?model={payload}";

    /// <summary>Anything but the number of a level changes nothing.</summary>
    public static void OnServerResponse(string text)
    {
        bool isNumber = int.TryParse(text, CultureInfo.InvariantCulture, out int level);
        if (isNumber && Enum.IsDefined((KrGraphicSettings)level)) SetDefaultQualitySetting((KrGraphicSettings)level);
    }
}
