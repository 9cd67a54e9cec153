/*
 * Plays one company through a code, a purchase, cloud saving, the support upload and two
 * disagreements with the cloud, against an HTTP server on this computer. Begin starts the server
 * and writes its address into services.ini before the base class begins. Play runs the steps in a
 * fixed order, since later ones live on what earlier ones leave: Leave puts the save into the
 * cloud folder, HandToSupport fills sent, FetchByCode gets those bytes back, and the last steps
 * alter slot 1's history or the cloud's archive. Answer serves the requests and shares sent with
 * the journey, which polls for it.
 */
using System.IO.Compression;
using System.Net;
using System.Text;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// A company gets money for a support code and from the test store, is kept in a shared folder, goes to the support team and comes back by
/// code to another place. The servers run on this computer.
/// </summary>
public sealed class UsesTheServices : Journey
{
    /// <summary>
    /// Typed into the code windows and also put unquoted into the JSON for /refund, so it has to be
    /// a valid JSON number: digits only, without a leading zero.
    /// </summary>
    private const string Code = "123456";

    private LocalServer server = null!;
    /// <summary>
    /// Empty until Answer takes an /upload. HandToSupport waits for it to have bytes, and requests
    /// for a .krp path are answered with them.
    /// </summary>
    private byte[] sent = [];

    private static int Money => KrProfileManager.ActiveProfile.PlayerMoney;

    private static string CloudFolder => Path.Combine(Folders.Persistent, "cloud");

    protected override void Begin()
    {
        server = new LocalServer(Answer);
        string address = server.Address;
        Directory.CreateDirectory(CloudFolder);
        // The paths are joined straight to the address, so it must end in a slash for Answer to
        // see /check, /upload and /refund.
        File.WriteAllLines(Path.Combine(Folders.Persistent, "services.ini"),
        [
            "[gameservices]", "folder=" + CloudFolder, "[profiles]", "url=" + address,
            "[support]", $"check={address}check", $"upload={address}upload", $"refund={address}refund",
        ]);
        LaunchOptions.Take(["--development"]);
        base.Begin();
    }

    protected override void Play()
    {
        AwaitCompanies();
        ClickOn("x50_Icons_Controller");
        Await(() => KrGameServices.Authenticated, "the player is signed in");
        Await(static () => KrUIWindowController.Instance.messageWindow.IsOpen, "the player is told what the cloud has");
        Until(static () => !KrUIWindowController.Instance.messageWindow.IsOpen, "the message goes", 10);
        Pass(0.5f);
        See("01-signed-in");
        TakeTheSeat();
        // Has to be on before Leave, which waits for the save to turn up in the cloud folder.
        KrProfileManager.ActiveProfile.useCloudSync = true;
        RedeemACode();
        BuyCoins();
        Leave();
        HandToSupport();
        FetchByCode();
        ChooseWhichStays();
        FetchALaterState();
        LeaveALaterGamesCompany();
        server.Close();
    }

    private void RedeemACode()
    {
        int before = Money;
        Show(ScreenType.ProfileStatistics);
        See("02-statistics");
        ClickOn("support_redeem");
        EnterCode("03-code");
        // The 5,000 is the money in the /refund reply, and the two must change together. The
        // comparison is exact, so other income in between would fail it.
        Await(() => Money == before + 5000, "the code was worth 5,000");
    }

    private void BuyCoins()
    {
        int before = Money;
        Show(ScreenType.BankInAppPurchase);
        See("04-coins");
        ClickOn("Pack 1");
        Pass(0.6f);
        See("05-test-store");
        ClickAccept();
        Until(() => Money == before + 100_000, "the pack was handed over", 5);
    }

    private void Leave()
    {
        DismissWindows(calm: 2); // so much money is an achievement
        Show(ScreenType.CompanySelection);
        ClickOn("company_leaveShort");
        Pass(0.6f);
        ClickAccept();
        Until(() => !KrAdministration.GameStarted, "the game is left", 5);
        AwaitCompanies();
        Await(() => File.Exists(Path.Combine(CloudFolder, "Slot01.savegame")), "the company is in the shared folder");
    }

    private void HandToSupport()
    {
        HoldDown("Slot 1");
        Arrive(ScreenType.StartProfileEditDelete);
        See("06-edit");
        ClickOn("support_button");
        EnterCode("07-code");
        Await(() => sent.Length > 0, "the support team has the company");
        Pass(0.5f);
        See("08-sent");
        Pass(3);
        ClickOn("UILegend_Back");
        AwaitCompanies();
    }

    private void FetchByCode()
    {
        // Slot 2 is still a new profile, so holding it down leads to the code window, where slot 1
        // leads to the edit screen. newProfile turning false is the sign of arrival.
        HoldDown("Slot 2");
        EnterCode("09-fetch");
        Await(() => !KrProfileManager.GetProfile(KrProfileSlot.Slot02).newProfile, "the company has arrived");
        Pass(1);
        See("10-arrived");
        int first = KrProfileManager.GetProfile(KrProfileSlot.Slot01).PlayerMoney;
        Check(KrProfileManager.GetProfile(KrProfileSlot.Slot02).PlayerMoney == first, "it is as rich as it was");
    }

    /// <summary>Servers and disks keep the time of the wall clock, which passes more slowly than a journey's.</summary>
    private void Await(Func<bool> condition, string what) => Until(() =>
    {
        // Runs at each check, so that requests and file writes get real time while the journey's
        // own clock runs towards its 60 seconds. The condition is asked repeatedly and should
        // change nothing.
        Thread.Sleep(5);
        return condition();
    }, what, seconds: 60);

    /// <summary>As if another save had been the last one here: then neither game has come from the other.</summary>
    private void ChooseWhichStays()
    {
        string history = Path.Combine(KrProfileManager.GetProfilePath(KrProfileSlot.Slot01), "History.txt");
        // Keeps the first three lines and puts one unknown save in place of the rest: a, b, c, d,
        // e becomes a, b, c, "another save". A history of fewer than three lines would throw here.
        File.WriteAllText(history, string.Join('\n', [.. File.ReadAllText(history).Split('\n')[..3], "another save"]));
        ClickOn("x50_Icons_SavedGames");
        KrUIConfirmWindow question = KrUIWindowController.Instance.confirmWindow;
        Await(() => question.IsOpen && !KrAdministration.GameLoading, "the player is asked which company stays");
        Pass(0.6f);
        See("11-which-stays");
        ClickOn(KrText.cloud_stay.Translate());
        string aside = Path.Combine(CloudFolder, "Set aside");
        Await(() => Directory.Exists(aside) && Directory.GetFiles(aside).Length == 1, "the other one lies aside");
    }

    /// <summary>
    /// As if another computer had gone on: this one forgets its last save. Whoever wants to carry on gets the later state first.
    /// </summary>
    private void FetchALaterState()
    {
        Pass(3);
        string history = Path.Combine(KrProfileManager.GetProfilePath(KrProfileSlot.Slot01), "History.txt");
        string[] lines = File.ReadAllLines(history);
        // Drops only the fourth and fifth line: of seven lines, 1, 2, 3, 6 and 7 remain. The older
        // saves stay known, which sets this apart from ChooseWhichStays, where none do. At least
        // five lines are needed.
        File.WriteAllText(history, string.Join('\n', [.. lines[..3], .. lines[5..]]));
        ClickOn("Slot 1");
        Arrive(ScreenType.StartProfileDetails);
        ClickOn("startScreen_continue");
        Await(static () => KrUIWindowController.Instance.messageWindow.IsOpen && !KrAdministration.GameLoading, "the player learns why");
        Pass(0.6f);
        See("12-later-state");
    }

    /// <summary>As if the game had been updated on the other computer first. There is nothing to choose.</summary>
    private void LeaveALaterGamesCompany()
    {
        const int VersionMain = 8;
        Pass(6);
        string cloud = Path.Combine(CloudFolder, "Slot01.savegame");
        // In update mode the archive is written back when it is disposed, and the entry's stream
        // closes before that. The file may therefore be read only after this block.
        using (ZipArchive archive = ZipFile.Open(cloud, ZipArchiveMode.Update))
        using (Stream company = archive.GetEntry("company.krp")!.Open())
        {
            company.Position = VersionMain;
            int version = company.ReadByte();
            // Reading the byte has moved the position on by one, so it is set back to overwrite
            // the same byte: a 3 becomes a 4.
            company.Position = VersionMain;
            company.WriteByte((byte)(version + 1));
        }
        // Taken after the version was raised and before the game is asked to look, so the last
        // check compares against the altered file.
        byte[] inCloud = File.ReadAllBytes(cloud);
        ClickOn("x50_Icons_SavedGames");
        KrUIConfirmWindow told = KrUIWindowController.Instance.confirmWindow;
        Await(() => told.IsOpen && !KrAdministration.GameLoading, "the player is told to update the game");
        Pass(0.6f);
        See("13-later-game");
        ClickAccept();
        Check(File.ReadAllBytes(cloud).AsSpan().SequenceEqual(inCloud), "the later game's company stays as it is");
    }

    private void Show(ScreenType screen)
    {
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, screen);
        Arrive(screen);
    }

    /// <summary>
    /// The length of the press decides: held for 1.2 seconds, "Slot 1" opens the edit screen, while
    /// the click in FetchALaterState opens the details.
    /// </summary>
    private void HoldDown(string name)
    {
        PointAt(Middle(Control(name)));
        Hold(KeyCode.MouseLeft, 1.2f);
        Pass(0.6f);
    }

    private void EnterCode(string picture)
    {
        Pass(0.6f);
        Type(Code);
        See(picture);
        Click(Middle(KrUIWindowController.Instance.inputConfirmWindow.sheet.buttonAccept));
    }

    private async Task Answer(HttpListenerContext call)
    {
        string path = call.Request.Url!.AbsolutePath;
        using var body = new MemoryStream();
        await call.Request.InputStream.CopyToAsync(body);
        // The array is replaced in one assignment after the body has been read to its end, so the
        // polling journey sees either nothing or the complete file.
        if (path == "/upload") sent = FileIn(body.ToArray());
        byte[] answer = path.EndsWith(".krp") ? sent : Encoding.UTF8.GetBytes(path switch
        {
            "/check" => "Database updated",
            "/refund" => $$"""{"id":1,"tan":{{Code}},"money":5000,"experience":0,"redeemed":0}""",
            _ => "company",
        });
        // A HEAD request learns the length from this header and gets no body, so the length is set
        // for it too.
        call.Response.ContentLength64 = answer.Length;
        if (call.Request.HttpMethod != "HEAD") await call.Response.OutputStream.WriteAsync(answer);
        call.Response.Close();
    }

    /// <summary>The last part of a form is the file.</summary>
    private static byte[] FileIn(byte[] form)
    {
        ReadOnlySpan<byte> file = form.AsSpan(form.AsSpan().IndexOf("filename="u8));
        // The content begins behind the blank line that ends the part's headers, hence the 4 for
        // its two line breaks. With "filename=x", a blank line, "DATA", a line break and
        // "--end--", DATA remains.
        file = file[(file.IndexOf("\r\n\r\n"u8) + 4)..];
        // The last boundary is sought, not the first, because the file's own bytes may contain the
        // same four characters.
        return file[..file.LastIndexOf("\r\n--"u8)].ToArray();
    }
}
