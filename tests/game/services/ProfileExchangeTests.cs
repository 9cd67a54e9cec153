/*
 * Tests how whole companies leave and enter the game: by code, by link, as an upload to support
 * and as a package built by hand. SaveCompany writes the same number as money and as ground, so a
 * test can tell whether both parts of a company arrived together. ProfileService plays the
 * exchange server and LoopbackServer the simpler ones, and Configure points the game at them. The
 * work goes on in the background, so tests wait for a window, a request or a changed profile
 * before they compare.
 */
using System.IO.Compression;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Game.Tests;

/// <summary>Companies on their way between two players and the support team.</summary>
public sealed class ProfileExchangeTests : ServiceFixture
{
    private const string Ground = "gr_0_0.td";

    [Fact]
    public void A_company_travels_by_code_with_its_ground()
    {
        byte[] company = SaveCompany(KrProfileSlot.Slot01, 1234);
        using var service = new ProfileService(company);
        // The target slot holds another company, so its old numbers would show if the download
        // didn't replace them.
        SaveCompany(KrProfileSlot.Slot02, 5);

        bool hasArrived = false;
        KrAdministration.profilerLoader.DownloadProfile("123456", KrProfileSlot.Slot02, () => hasArrived = true);
        // The service notes a request only after answering it, so the callback alone doesn't prove
        // that the last one is in the list.
        Await(() => hasArrived && service.Requests.Count == 4);

        Assert.Equal(1234, Reload(KrProfileSlot.Slot02).PlayerMoney);
        Assert.Equal(1234, ReadGround());
        // The server is told to delete its copy only at the end, with the name escaped: "the file"
        // becomes "the%20file".
        Assert.Equal("POST /Dorvex2_Mobile/GameProfiles/ProfileDelete.php &token=123456&translated=the%20file", service.Requests[^1]);
        // The company that was replaced has to remain as a backup.
        Assert.Single(KrSerializableObjectManager.GetBackupInfos(KrProfileSlot.Slot02));
    }

    [Theory]
    [InlineData("unknown code")]
    [InlineData("error page")]
    [InlineData("cut file")]
    [InlineData("damaged ground")]
    [InlineData("later game")]
    [InlineData("missing file")]
    [InlineData("no service")]
    public void Whatever_else_arrives_changes_nothing_and_is_told(string fault)
    {
        // Gives this message a text of its own, so it can be told apart from those of the other
        // faults.
        TextsFixture.Lend(("startScreen_laterGameText", "Needs a newer game", ""));
        byte[] company = SaveCompany(KrProfileSlot.Slot01, 1234);
        SaveCompany(KrProfileSlot.Slot02, 5);
        if (fault == "error page") company = "<html>Sorry</html>"u8.ToArray();
        if (fault == "cut file") company = company[..^300];
        // Lies just before the checksum of 32 bytes at the end, so the length is right and only
        // the sum is wrong.
        if (fault == "damaged ground") company[^40] ^= 1;
        if (fault == "later game") company = OfLaterGame(company);
        // An empty file makes the service answer 404, and an empty name stands for a code it
        // doesn't know.
        using var service = new ProfileService(fault == "missing file" ? [] : company, fault == "unknown code" ? "" : "the file");
        // Must come after the service, whose constructor sets its own address. Nobody listens on
        // this port.
        if (fault == "no service") Configure("[profiles]", $"url=http://127.0.0.1:{LoopbackServer.FreePort()}");

        KrAdministration.profilerLoader.DownloadProfile("123456", KrProfileSlot.Slot02, static () => Assert.Fail("It was no company."));
        Await(() => Windows.Count > 0);

        string told = ((KrUIMessageWindow.KrUIMessageWindowData)Windows[0]).messageText;
        // Only a company from a later game may get that message; with the other faults it would
        // mislead the player.
        Assert.Equal(fault == "later game", told == KrText.startScreen_laterGameText.Translate());
        Assert.Equal(5, Reload(KrProfileSlot.Slot02).PlayerMoney);
        Assert.Equal(5, ReadGround());
        // After a failure the copy on the server may be the only good one, so it must not be
        // deleted.
        Assert.DoesNotContain(service.Requests, static request => request.Contains("Delete"));
    }

    [Fact]
    public void A_link_brings_a_company_only_to_a_free_place_or_where_the_player_agrees()
    {
        byte[] company = SaveCompany(KrProfileSlot.Slot01, 1234);
        SaveCompany(KrProfileSlot.Slot02, 5);
        using var service = new ProfileService(company);

        // Commands without a slot, with a slot that doesn't exist or without meaning. The counts
        // of requests and windows below show that none of them did anything.
        foreach (string command in (string[])["profile=test.krp", "profile=test.krp$7", "dev=1234", "devmenu=1234", "other", ""])
            KrAdministration.Instance.OnNativeMessage("groundwork:open?" + command);
        // Slots may be given by name or by number. Slot 2 is taken and needs the player's consent,
        // slot 3 is free.
        KrAdministration.Instance.OnNativeMessage("groundwork:open?profile=test.krp$Slot02;profile=test.krp$3");
        Await(() => !KrProfileManager.GetProfile(KrProfileSlot.Slot03).newProfile);
        Assert.Equal(5, KrProfileManager.GetProfile(KrProfileSlot.Slot02).PlayerMoney);
        // Both requests belong to slot 3, as nothing is fetched for slot 2 before the player
        // agrees.
        Assert.Equal(2, service.Requests.Count);

        ((KrUIConfirmWindow.KrUIConfirmWindowData)Assert.Single(Windows)).actionAccept!();
        Await(() => KrProfileManager.GetProfile(KrProfileSlot.Slot02).PlayerMoney == 1234);
    }

    [Fact]
    public void Only_the_code_that_the_server_knows_opens_the_developers_menu()
    {
        using var server = new LoopbackServer(static (path, _) => path == "/dv3/get_dev_code.php" ? (200, "4711") : (404, ""));
        Configure("[development]", $"codes={server.Address}");
        KrAdministration.DevelopmentBuild = false;
        // The empty code is dropped without asking the server: the two requests counted at the end
        // are for 0815 and 4711.
        KrAdministration.Instance.OnNativeMessage("groundwork:open?dev=;devmenu=0815");
        Await(() => Logged.Contains("The code was not accepted."));
        Assert.False(KrAdministration.DevelopmentBuild);

        KrAdministration.Instance.OnNativeMessage("groundwork:open?dev=4711");
        Await(() => KrAdministration.DevelopmentBuild);
        Assert.Equal(2, server.Requests.Count);
        // Codes are secret, so neither a right nor a wrong one may appear in the log.
        Assert.DoesNotContain(Logged, static line => line.Contains("4711") || line.Contains("0815"));
    }

    [Fact]
    public void The_support_team_gets_a_company_only_under_a_code_of_its_own()
    {
        byte[] company = SaveCompany(KrProfileSlot.Slot01, 1234);
        string known = "Database updated";
        // The function reads the variable at each call, so changing it later changes what the
        // server says.
        using var server = new LoopbackServer((path, _) => (200, path == "/check" ? known : "thanks"));
        Configure("[support]", $"check={server.Address}/check", $"upload={server.Address}/upload");

        // One digit short, so nothing is sent: the first request noted is for 123456.
        KrSerializableObjectManager.UploadProfile(KrProfileSlot.Slot01, "12345");
        KrSerializableObjectManager.UploadProfile(KrProfileSlot.Slot01, "123456");
        Await(() => Windows.Count == 1);

        Assert.Equal([("/check", "&tan=123456")], server.Requests[..1]);
        // Quotes are removed first, because the names in a form may come with or without them.
        Assert.Matches("(?s)name=action.*upload.*name=folder.*UploadedProfiles.*name=data.*name=data; filename=123456.krp",
            server.Requests[1].Body.Replace("\"", ""));
        Assert.Equal(company, File.ReadAllBytes(Path.Combine(Folders.Temporary, "123456.krp")));

        // A single line break more, and the answer no longer counts as consent. The third request
        // is the check alone, with no upload after it.
        known += "\n";
        KrSerializableObjectManager.UploadProfile(KrProfileSlot.Slot01, "654321");
        Await(() => Windows.Count == 2);
        Assert.Equal(3, server.Requests.Count);
    }

    [Fact]
    public void Measured_times_go_to_the_makers_as_a_file()
    {
        using var server = new LoopbackServer(static (_, _) => (200, "thanks"));
        KrPerformanceManager measurements = new SceneObject("Measurements").Add<KrPerformanceManager>();

        // Without an address nothing may be sent, and later an empty list isn't worth a request
        // either. So just one arrives.
        measurements.UploadCSV(["1/2/3, 40, 60"]); // nobody is to get them
        Configure("[performance]", $"url={server.Address}/");
        measurements.UploadCSV([]);
        measurements.UploadCSV(["1/2/3, 40, 60"]);
        Await(() => Logged.Contains("[KrUploader]: Uplading finished successfully."));

        (string path, string body) = Assert.Single(server.Requests);
        // The configured address ends in a slash, which must not be doubled.
        Assert.Equal("/Dorvex2_Mobile/hct/upload.php", path);
        Assert.Contains(KrPerformanceManager.Folder, body);
        Assert.Matches("(?s)filename=\"?ResourceLoadTimes.csv.*1/2/3, 40, 60", body);
    }

    /// <summary>Whole by its checksum, but made by somebody who wants to do harm.</summary>
    [Theory]
    [InlineData("files with the names of the slot's folders", true)]
    [InlineData("more files than a company has", false)]
    public void A_package_brings_nothing_but_the_games_own_files(string content, bool isTaken)
    {
        SaveCompany(KrProfileSlot.Slot01, 1234);
        byte[] profile = KrSerializableObjectManager.GetBytesForProfile(KrProfileSlot.Slot01);
        // The first set mixes names that would block the slot's folders or lead out of it with one
        // real ground file. The second has only proper names, but 10,000 of them.
        string[] names = isTaken
            ? ["bak", "next", "../Notes.td", Ground]
            : [.. Enumerable.Range(0, 10_000).Select(static i => $"gr_{i}_0.td")];
        using var packed = new MemoryStream();
        using (var archive = new ZipArchive(packed, ZipArchiveMode.Create, leaveOpen: true))
            foreach (string name in names)
            {
                using Stream file = archive.CreateEntry(name).Open();
                file.Write(BitConverter.GetBytes(99));
            }
        // A package is the profile, then the zipped ground, then a SHA-256 over both. As the sum
        // is right here, only the checks of the content can refuse anything.
        byte[] all = [.. profile, .. packed.ToArray()];

        Assert.Equal(isTaken, KrSerializableObjectManager.CreateProfileFromBytes([.. all, .. SHA256.HashData(all)], KrProfileSlot.Slot01));

        Assert.False(Reload().IsOutOfReach, content);
        // The 99 comes from the package. If it was refused, the ground of the saved company must
        // still be there.
        Assert.Equal(isTaken ? 99 : 1234, ReadGround());
        // Saving needs the slot's own folders, so it would fail if files had taken the names bak
        // or next.
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        // An entry that climbed out of its slot with ../ would lie here.
        Assert.Empty(Directory.GetFiles(KrProfileManager.GetSavegamePath()));
    }

    /// <summary>
    /// Saves a company in the slot and returns its package. The slot has to be active before money
    /// and ground are written, and the package is made from what was saved. Afterwards no company
    /// is open, as at the start menu.
    /// </summary>
    private static byte[] SaveCompany(KrProfileSlot slot, int money)
    {
        KrProfileManager.SetActiveSlot(slot);
        Profile.AdjustPlayerMoney(money - Profile.PlayerMoney);
        KrProfileManager.ActiveFiles!.Write(Ground, stream => stream.Write(BitConverter.GetBytes(money)));
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        byte[] company = CompanyPackage.Pack(slot);
        KrProfileManager.SetInitialValues(); // back at the start menu
        return company;
    }

    /// <summary>
    /// Reads from the active slot, so a test has to reload the right one first.
    /// </summary>
    private static int ReadGround()
    {
        using Stream stream = KrProfileManager.ActiveFiles!.OpenRead(Ground)!;
        return new BinaryReader(stream).ReadInt32();
    }

    /// <summary>Knows one code and one file.</summary>
    private sealed class ProfileService : IDisposable
    {
        private readonly HttpListener listener = new();
        private readonly byte[] company;
        private readonly string name;

        public ProfileService(byte[] company, string name = "the file")
        {
            this.company = company;
            this.name = name;
            string address = $"http://127.0.0.1:{LoopbackServer.FreePort()}/";
            listener.Prefixes.Add(address);
            listener.Start();
            // Set after the listener has started, so the game can't be sent to a port that isn't
            // open yet.
            Configure("[profiles]", "url=" + address, "[development]", "profiles=" + address);
            _ = Task.Run(Serve);
        }

        public List<string> Requests { get; } = [];

        public void Dispose() => listener.Close();

        private async Task Serve()
        {
            while (listener.IsListening)
            {
                try { await Answer(await listener.GetContextAsync()); }
                catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { return; }
            }
        }

        private async Task Answer(HttpListenerContext call)
        {
            string path = call.Request.RawUrl!;
            using var reader = new StreamReader(call.Request.InputStream);
            string body = await reader.ReadToEndAsync();
            // Chosen by path alone: a name ending in .krp gets the company, a path with Request
            // gets the file's name, and the rest, such as a deletion, an empty answer.
            byte[] answer = path.EndsWith(".krp") ? company : Encoding.UTF8.GetBytes(path.Contains("Request") ? name : "");
            if (path.EndsWith(".krp") && company.Length == 0) call.Response.StatusCode = 404;
            call.Response.ContentLength64 = answer.Length;
            // HEAD gets the length but no body, so the client can learn the size beforehand.
            if (call.Request.HttpMethod != "HEAD") await call.Response.OutputStream.WriteAsync(answer);
            call.Response.Close();
            lock (Requests) Requests.Add($"{call.Request.HttpMethod} {path} {body}");
        }
    }
}
