/*
 * Runs KrSceneLoader against a local FileServer to see content fetched, checked and unpacked when
 * the delivered folder holds none. The class is itself the desktop: the loader's questions arrive
 * in Ask, which records each text and answers at once, so the tests judge both the files on disk
 * and the questions asked. Each test sets the server and the configuration before it runs the
 * loader. Desktop, phone, folder and launch options are static state, which Dispose restores
 * before the base class cleans up.
 */
using System.IO.Compression;
using Kr;
using Kr.Engine;
using Kr.FileSystem;
using Kr.Localization;

namespace Game.Tests;

/// <summary>A program without its content fetches it before anything else.</summary>
public sealed class ContentDownloadTests : ServiceFixture, IDesktop
{
    /// <summary>
    /// Field initialisers run before the base constructor and the constructor body, so these three
    /// hold the values from before the test changed anything.
    /// </summary>
    private readonly string deliveredBefore = Folders.Delivered;
    private readonly IDesktop desktopBefore = Desktop.Current;
    private readonly IKrPhone phoneBefore = NativeBridge.Phone;
    private readonly List<string> asked = [];
    private FileServer? server;
    private bool isOnMobileData;

    public ContentDownloadTests()
    {
        // Nothing here creates this folder, so the loader finds no content in it.
        Folders.Delivered = Path.Combine(Folders.Persistent, "nothing");
        Desktop.Current = this;
    }

    public override void Dispose()
    {
        server?.Dispose();
        Folders.Delivered = deliveredBefore;
        Desktop.Current = desktopBefore;
        NativeBridge.Phone = phoneBefore;
        KrFileManager.useExtractedAssetFiles = false;
        // Drops the --development option that A_developer_chooses_between_servers sets, which
        // would otherwise reach later tests.
        LaunchOptions.Take([]);
        base.Dispose();
    }

    bool IDesktop.IsOnMobileData => isOnMobileData;

    /// <summary>The player agrees to the first button, or puts right what is wrong and tries again.</summary>
    int IDesktop.Ask(string title, string text, IReadOnlyList<string> buttons)
    {
        asked.Add(text);
        // The result is the index of the chosen button. Index 1 is taken only where the last
        // button is "Settings", which is how the refused phone gets to OpenSettings.
        if (title != "Groundwork") return buttons[^1] == "Settings" ? 1 : 0;
        // The server now offers a real archive under a new modification time, so the retry chosen
        // by 0 can succeed. A test must have set the server before a question can come.
        server!.Content = Pack();
        server.Modified = DateTime.UtcNow;
        return 0;
    }

    bool IDesktop.Open(Uri address) => false;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_archive_is_fetched_checked_and_unpacked(bool isWholeAtOnce)
    {
        // With false the server first sends a web page instead of an archive. That leads to one
        // question, during which Ask swaps in the real archive, hence the expected count of 1;
        // with true nothing is asked.
        server = new FileServer(isWholeAtOnce ? Pack() : "<html>Sorry</html>"u8.ToArray()) { CutsLeft = 1 };
        Configure("[content]", "url=" + server.Address);
        KrSceneLoader loader = new SceneObject("Loader").Add<KrSceneLoader>();

        Run(loader.CheckOBB());

        Assert.Equal("texts", File.ReadAllText(Path.Combine(Folders.Delivered, KrTextManager.locaPath)));
        Assert.Equal(isWholeAtOnce ? 0 : 1, asked.Count);
    }

    [Fact]
    public void Who_may_pay_by_the_megabyte_is_asked_first()
    {
        isOnMobileData = true;
        server = new FileServer(Pack());
        Configure("[content]", "url=" + server.Address);
        Run(new SceneObject("Loader").Add<KrSceneLoader>().CheckOBB());
        // Assert.Single returns the only element, so this also fails if a second question was
        // asked.
        Assert.Contains("Wifi", Assert.Single(asked));
    }

    [Fact]
    public void Without_storage_the_player_is_told_and_the_game_ends()
    {
        NativeBridge.Phone = new PhoneWithoutCard();
        server = new FileServer(Pack());
        Configure("[content]", "url=" + server.Address);
        try
        {
            Run(new SceneObject("Loader").Add<KrSceneLoader>().CheckOBB());
            Assert.Contains("storage", Assert.Single(asked));
            Assert.True(App.IsQuitting);
        }
        finally { App.ShutDown(); }
    }

    /// <summary>
    /// Overrides a single member; the rest of IKrPhone falls back to the interface's default
    /// bodies.
    /// </summary>
    private sealed class PhoneWithoutCard : IKrPhone
    {
        bool IKrPhone.IsStorageMounted => false;
    }

    /// <summary>Whoever refuses for good is led to the phone's settings.</summary>
    [Theory]
    [InlineData(KrAndroidPermissions.PERMISSION_GRANTED, false, "allow")]
    [InlineData(KrAndroidPermissions.PERMISSION_DENIED, true, "allow, next start")]
    [InlineData(KrAndroidPermissions.PERMISSION_DENIED, false, "allow, settings")]
    public void A_phone_must_let_the_game_keep_its_content(string answer, bool mayAskAgain, string said)
    {
        var phone = new CarefulPhone(answer, mayAskAgain);
        NativeBridge.Phone = phone;
        server = new FileServer(Pack());
        Configure("[content]", "url=" + server.Address);
        try
        {
            Run(new SceneObject("Loader").Add<KrSceneLoader>().CheckPermissionAndStart());

            string[] expected = said.Split(", ");
            // Comparing the counts first keeps asked[i] below within range. For example "allow,
            // settings" demands two questions, in that order.
            Assert.Equal(expected.Length, asked.Count);
            Assert.All(expected, (word, i) => Assert.Contains(word, asked[i]));
            bool isAllowed = answer == KrAndroidPermissions.PERMISSION_GRANTED;
            Assert.Equal(isAllowed, File.Exists(Path.Combine(Folders.Delivered, KrTextManager.locaPath)));
            Assert.Equal(!isAllowed, App.IsQuitting);
            // Only a refusal that may not be asked again opens the settings: denied with false
            // gives true, denied with true gives false.
            Assert.Equal(!isAllowed && !mayAskAgain, phone.HasOpenedSettings);
        }
        finally { App.ShutDown(); }
    }

    private sealed class CarefulPhone(string answer, bool mayAskAgain) : IKrPhone
    {
        public bool HasOpenedSettings { get; private set; }

        /// <summary>
        /// Stays false even after a grant, so the granted case passes only if the loader goes by
        /// the answer given to the callback.
        /// </summary>
        bool IKrPhone.HasPermission(string permission) => false;

        /// <summary>
        /// Calls back before returning, so the loader must cope with an answer that comes during
        /// its own request.
        /// </summary>
        void IKrPhone.RequestPermission(string permission, Action<string> callback) => callback(answer);

        bool IKrPhone.ShouldExplain(string permission) => mayAskAgain;

        void IKrPhone.OpenSettings() => HasOpenedSettings = true;
    }

    [Theory]
    [InlineData("", "texts")]
    [InlineData("test=trial.obb", "")]
    public void A_developer_chooses_between_servers(string trial, string unpacked)
    {
        LaunchOptions.Take(["--development"]);
        server = new FileServer(Pack());
        // Cuts the file name and its slash off the address, so that the entries below can add
        // folders of their own.
        string folder = server.Address[..server.Address.LastIndexOf('/')];
        // The entries differ on purpose: two builds parted by a comma and a space, the first on
        // another port than the server's, and a public address that ends in a slash.
        Configure("[content]", $"builds=http://127.0.0.1:1/a, {folder}/b", $"public={folder}/c/", trial);
        Run(new SceneObject("Loader").Add<KrSceneLoader>().CheckOBB());

        Assert.Contains("choose", Assert.Single(asked));
        string texts = Path.Combine(Folders.Delivered, KrTextManager.locaPath);
        // A missing file is compared as an empty text, so the trial case expects that nothing was
        // unpacked.
        Assert.Equal(unpacked, File.Exists(texts) ? File.ReadAllText(texts) : "");
        // No archive may remain in the cache in either case. GetFiles throws if the directory is
        // missing, so it has to exist too.
        Assert.Empty(Directory.GetFiles(KrDownloader.CacheDirectory, "*.obb"));
    }

    private static byte[] Pack()
    {
        using var packed = new MemoryStream();
        // The archive must be closed before ToArray, because ZipArchive writes its central
        // directory on disposal; without that the bytes are no valid zip.
        using (var archive = new ZipArchive(packed, ZipArchiveMode.Create, leaveOpen: true))
        {
            using var writer = new StreamWriter(archive.CreateEntry("assets/Localization/loca.data").Open());
            writer.Write("texts");
        }
        return packed.ToArray();
    }
}
