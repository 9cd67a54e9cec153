using System.Collections;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>
/// Fetches a company from the profile service: a code gives the name of a file, which is downloaded and deleted there when it has arrived.
/// </summary>
public sealed class KrProfileDownloader
{
    private const string Folder = "/Dorvex2_Mobile/GameProfiles/";
    private const float MessageSeconds = 2;

    /// <summary>A longer answer to a code is an error page.</summary>
    private const int LongestName = 200;

    /// <summary>Bytes of the largest company.</summary>
    private const long MostBytes = 512 << 20;

    private static bool downloadActive;

    private readonly string originalPostData;
    private readonly Action<float>? progressCallback;
    private readonly WebCall? tokenRequest;
    private string translatedToken = "";

    /// <summary>Asks at once which file belongs to the code.</summary>
    /// <param name="postData">"&amp;token=" and the code; empty for a download from a known address.</param>
    public KrProfileDownloader(string postData, Action<float>? progressCallback)
    {
        originalPostData = postData;
        this.progressCallback = progressCallback;
        if (postData.Length > 0 && IsAvailable) tokenRequest = Web.Post(TokenUrl, postData);
    }

    /// <summary>There is a profile service.</summary>
    public static bool IsAvailable => ServiceSettings.IsSafe(BaseAddress);

    public static string LocalCachePath => Path.Combine(Folders.Persistent, "ProfileDownloadCache.krp");

    internal static string TokenUrl => BaseAddress + Folder + "ProfileRequest.php";

    /// <summary>The transfer has failed, and the player knows.</summary>
    public bool HadError { get; private set; }

    /// <summary>0 to 1.</summary>
    public float Progress
    {
        get;
        private set
        {
            field = value;
            progressCallback?.Invoke(value);
        }
    }

    private static string BaseAddress => ServiceSettings.Get("profiles", "url").TrimEnd('/');

    internal static string RemoteUrlOf(string name) => $"{BaseAddress}{Folder}{Uri.EscapeDataString(name)}.krp";

    /// <summary>Brings the file that belongs to the code; <see cref="TryInstall"/> then puts it into a slot.</summary>
    public IEnumerator StartDownLoad()
    {
        if (tokenRequest is not null) yield return tokenRequest;
        if (tokenRequest?.Answer is not { IsGood: true } answer)
        {
            Fail(KrText.profiles_unreachable.Translate(), tokenRequest?.Answer!.Error ?? "There is no profile service.");
            yield break;
        }
        translatedToken = answer.Text;
        if (translatedToken.Length is 0 or > LongestName)
        {
            Fail(KrText.profiles_unknownCode.Translate(), "The service knows no file of this code.");
            yield break;
        }
        yield return Fetch(RemoteUrlOf(translatedToken), KrText.profiles_notFound.Translate(translatedToken));
    }

    /// <summary>Brings a company from an address into a slot. The callback hears whether that worked.</summary>
    public IEnumerator DownloadFromCustomLocation(string url, KrProfileSlot slot, Action<bool>? callback)
    {
        bool wasFree = KrProfileManager.GetProfile(slot).newProfile;
        yield return Fetch(url, KrText.profiles_notLoaded.Translate());
        callback?.Invoke(!HadError && TryInstall(slot, wasFree));
    }

    /// <summary>The service need not keep the file any longer.</summary>
    public void DeleteFromServer() =>
        Web.Post($"{BaseAddress}{Folder}ProfileDelete.php", $"{originalPostData}&translated={Uri.EscapeDataString(translatedToken)}",
            static answer =>
            {
                if (!answer.IsGood) Log.Warning("The profile service did not delete the profile: " + answer.Error);
            });

    /// <summary>The company in the slot becomes a backup. What is no sound company changes nothing.</summary>
    /// <param name="mustBeFree">The player was not asked about a company there: one that was founded meanwhile stays.</param>
    public bool TryInstall(KrProfileSlot slot, bool mustBeFree)
    {
        if (mustBeFree && !KrProfileManager.GetProfile(slot).newProfile)
        {
            Fail(KrText.profiles_notLoaded.Translate(), "The slot is no longer free.");
            return false;
        }
        try
        {
            byte[] company = File.ReadAllBytes(LocalCachePath);
            bool isInstalled = KrSerializableObjectManager.CreateProfileFromBytes(company, slot);
            File.Delete(LocalCachePath);
            if (isInstalled) return true;
            bool isOfLaterGame = KrSerializableObjectManager.IsOfLaterGame(company);
            Fail((isOfLaterGame ? KrText.startScreen_laterGameText : KrText.profiles_damaged).Translate(),
                isOfLaterGame ? "A later version of the game has written the profile." : "The answer is no profile.");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Fail(KrText.profiles_notLoaded.Translate(), $"[KrSceneLoader]: Move not working: {e.Message} | {e.StackTrace}");
        }
        return !HadError;
    }

    private IEnumerator Fetch(string url, string failure)
    {
        while (downloadActive) yield return null;
        downloadActive = true;
        try
        {
            HadError = false;
            if (!ServiceSettings.IsSafe(url) || !TryClearCache())
            {
                Fail(failure, "The address is not safe, or the cache file can't be replaced.");
                yield break;
            }
            WebCall probe = Web.Head(url);
            yield return probe;
            WebAnswer found = probe.Answer!;
            if (!found.IsGood) Fail(failure, found.Error);
            else if (found.Address != new Uri(url).AbsoluteUri) Fail(failure, "Error - RequestUri and ResponseUri differ. Injection ?");
            else yield return Transfer(url, found.Length, failure);
            // Companies change only while none is chosen: what is played would be mixed with what has arrived.
            while (!HadError && KrProfileManager.ActiveSlot != KrProfileSlot.Undefined) yield return null;
        }
        finally { downloadActive = false; }
    }

    private IEnumerator Transfer(string url, long length, string failure)
    {
        WebCall call = Web.Send(new WebQuery(url)
        {
            Method = HttpMethod.Post, File = LocalCachePath, MostBytes = length < 0 ? MostBytes : Math.Min(length, MostBytes),
        });
        while (!call.IsOver)
        {
            if (length > 0) Progress = (float)call.Received / length;
            yield return null;
        }
        if (!call.Answer!.IsGood) Fail(failure, call.Answer.Error);
        else if (call.Received == 0 || length >= 0 && call.Received != length) Fail(failure, "The profile is not complete.");
    }

    private static bool TryClearCache()
    {
        try
        {
            File.Delete(LocalCachePath);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("Could not delete local file... " + e.Message);
            return false;
        }
    }

    private void Fail(string message, string reason)
    {
        HadError = true;
        Log.Warning("[KrProfileDownloader]: " + reason);
        KrUIWindowController.ShowMessageWindow(message, MessageSeconds);
    }
}
