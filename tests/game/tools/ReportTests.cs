/*
 * Checks how bug reports and error reports leave the game, against servers that the tests start on
 * the loopback address. Bug reports go through KrBugReporter and end at an SMTP server whose store
 * is Mailbox, at a port where nobody listens, or at the desktop MailProgram. Error reports are
 * queued by KrErrorReporter out of the log and sent to a LoopbackServer. A test that needs a
 * service writes its address with Configure, starts the sending and calls Await until a callback
 * or a static member tells the end. Reporters, desktop and settings are static, so what a test
 * changes must be put back.
 */
using System.Buffers;
using System.IO.Compression;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using MimeKit;
using SmtpServer;
using SmtpServer.ComponentModel;
using SmtpServer.Protocol;
using SmtpServer.Storage;

namespace Game.Tests;

public sealed class ReportTests : SaveFixture
{
    private const int MostFrames = 20_000;

    /// <summary>
    /// Field initialisers run before the constructor's body, so this holds the value from before
    /// tracking is switched off, and Dispose can restore it.
    /// </summary>
    private readonly bool wasTracked = KrAnalytics.trackingEnabled;

    public ReportTests() => KrAnalytics.trackingEnabled = false;

    public override void Dispose()
    {
        KrErrorReporter.Stop();
        KrAnalytics.trackingEnabled = wasTracked;
        ServiceSettings.Forget();
        base.Dispose();
    }

    [Fact]
    public async Task AReportArrivesAtTheMailServerWithItsArchive()
    {
        // The port is chosen first because the server's options and the settings file must name
        // the same one.
        int port = LoopbackServer.FreePort();
        var box = new Mailbox();
        using var stop = new CancellationTokenSource();
        var services = new ServiceProvider();
        services.Add(box);
        ISmtpServerOptions options = new SmtpServerOptionsBuilder().ServerName("localhost").Port(port).Build();
        Task server = new SmtpServer.SmtpServer(options, services).StartAsync(stop.Token);
        Configure($"[mail]\nserver=127.0.0.1\nport={port}\naddress=game@example.com\nfeedback=help@example.com\n");

        SupportCard().SupportCallback();
        // The first report is still under way here. The callback throws, so this call is expected
        // to be turned away without an answer, and the single mail below shows that it sent
        // nothing.
        KrBugReporter.SendBugReport("help@example.com", static (_, _) => throw new InvalidOperationException("a second report at once"));
        // The card takes no callback from the test, so a filled LastTAN is the sign that the mail
        // has been delivered.
        Await(() => KrBugReporter.LastTAN.Length > 0);

        MimeMessage mail = Assert.Single(box.Mails);
        Assert.Contains($"TAN: {KrBugReporter.LastTAN}", mail.Subject);
        Assert.NotNull(mail);
        using var content = new MemoryStream();
        ((MimePart)mail.Attachments.Single()).Content!.DecodeTo(content);
        using var archive = new ZipArchive(content);
        // Superset takes the required names first, so the archive may hold further entries without
        // failing the test.
        Assert.Superset(new HashSet<string> { "AdvancedInformation.txt", "DeviceSpecs.txt", "KrEventLogger.txt" },
            archive.Entries.Select(static entry => entry.FullName).ToHashSet());
        // After a delivery over SMTP neither the archive nor the pictures stay on the disk, in
        // contrast to the failed delivery in the next test.
        Assert.False(File.Exists(KrBugReporter.Archive));
        Assert.Empty(KrBugReporter.GetScreenshots());
        // Awaiting the server after the cancellation lets it end before the token source is
        // disposed, and brings an exception of the server into the test.
        await stop.CancelAsync();
        await server;
    }

    /// <summary>As the player presses it on the company's page of help.</summary>
    private static KrUICardSupport SupportCard() => KrUICardSupport.Build(Kit.On(new SceneObject("Page")), new(0, 0, 500, 600),
        KrUICardSupport.SupportType.Mail, KrText.Undefined, KrText.Undefined, "", "help@example.com");

    [Fact]
    public void AReportThatDoesNotArriveIsKept()
    {
        // The port is free and no server is started on it, so the connection fails and the archive
        // has to survive.
        Configure($"[mail]\nserver=127.0.0.1\nport={LoopbackServer.FreePort()}\naddress=game@example.com\nfeedback=help@example.com\n");
        KrBugReporter.MailStatus? status = null;
        KrBugReporter.SendBugReport("", (ended, _) => status = ended);
        Await(() => status is not null);
        Assert.Equal(KrBugReporter.MailStatus.Failed, status);
        Assert.True(File.Exists(KrBugReporter.Archive));
    }

    [Fact]
    public void AMailThatThePlayerSendsLeavesTheArchiveAndNoPicturesForTheNext()
    {
        IDesktop before = Desktop.Current;
        // The desktop is shared by the whole process. The old one is kept in a local and put back
        // as soon as the report has ended.
        Desktop.Current = new MailProgram();
        new SceneObject("UI").Add<KrUIManager>();
        Frames(50);
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Directory.CreateDirectory(KrBugReporter.ReportFolder);
        // Folder and name are joined without a separator, so ReportFolder has to end with one.
        File.WriteAllText(KrBugReporter.ReportFolder + "Screenshot_1.jpg", "picture");
        KrBugReporter.MailStatus? status = null;
        KrBugReporter.SendBugReport("help@example.com", (ended, _) => status = ended);
        KrUIConfirmWindow question = KrUIWindowController.Instance.confirmWindow;
        // The question opens some frames after the call, and a click before that would find no
        // open window to accept.
        Await(() => question.IsOpen);
        Dispatch.Click(question.sheet.buttonAccept.Object, new PointerEvent());
        Await(() => status is not null);
        Desktop.Current = before;

        Assert.Equal(KrBugReporter.MailStatus.Send, status);
        // The picture is now found inside the archive and no longer beside it, so the next report
        // does not carry it again. The archive itself stays, as the mail program has merely opened
        // a prepared mail.
        Assert.Empty(KrBugReporter.GetScreenshots());
        using ZipArchive archive = ZipFile.OpenRead(KrBugReporter.Archive);
        Assert.NotNull(archive.GetEntry("Screenshot_1.jpg"));
    }

    [Fact]
    public void AFullDiskDoesNotEndReporting()
    {
        Directory.CreateDirectory(KrBugReporter.Archive); // nothing can be written in its place
        KrBugReporter.MailStatus? status = null;
        KrBugReporter.SendBugReport("", (ended, _) => status = ended);
        Await(() => status is not null);
        // The flag must fall back to false after a failure too, or later reports would be refused
        // as a second one at once.
        Assert.Equal((KrBugReporter.MailStatus.Failed, false), (status!.Value, KrBugReporter.bugReportSending));

        string? kept = null;
        // A path with a null character is invalid in .NET, so the saving fails. The callback still
        // comes, with an empty file name, and null in kept means that it has not come yet.
        KrBugReporter.SaveScreenshot((_, file) => kept = file, 75, KrBugReporter.Archive + "/no\0folder/");
        Await(() => kept is not null);
        Assert.Equal(("", false), (kept, KrBugReporter.savingScreenshot));
    }

    [Fact]
    public void ErrorsReachTheServiceWithWhatWentBefore()
    {
        bool isBroken = true;
        // The lambda captures the variable isBroken and not its value, so clearing it later turns
        // the same server's answer from 500 to 200.
        using var server = new LoopbackServer((path, _) => path.EndsWith("enabled.php") ? (200, "1") : (isBroken ? 500 : 200, ""));
        Configure($"[errorreports]\nurl={server.Address}\n");
        KrErrorReporter.Init();
        Frames(10);
        Assert.Empty(server.Requests); // nobody has agreed

        KrAnalytics.IsAllowed = true;
        KrErrorReporter.Init();
        Await(() => KrErrorReporter.isEnabled);
        for (int i = 1; i <= 9; i++) Log.Warning($"before {i}");
        // Three equal errors take one place in the queue. Of the nine warnings the oldest has
        // dropped out, so the history begins with "before 2".
        for (int i = 0; i < 3; i++) Log.Error("broken \"axle\"\nof a truck");
        Assert.Equal(1, KrErrorReporter.Queued);
        Assert.Contains("LastMessages: before 2#before 3", KrErrorReporter.GetLastMessage());

        KrErrorReporter.SendErrors();
        // The two requests are the question whether reporting is enabled and the failed report. A
        // request is counted before its answer is handled, hence the wait for IsSending as well.
        Await(() => server.Requests.Count == 2 && !KrErrorReporter.IsSending);
        Assert.Equal(1, KrErrorReporter.Queued); // the service failed, so that the report waits

        isBroken = false;
        KrErrorReporter.SendErrors();
        Await(() => KrErrorReporter.Queued == 0);
        // Double quotes become single ones and the line break a space, so the text arrives on one
        // line.
        Assert.Contains("broken 'axle' of a truck", server.Requests[^1].Body);
    }

    [Fact]
    public void ErrorsTellNotWhoThePlayerIs()
    {
        KrErrorReporter.EnableErrorReporter();
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrProfileManager.ActiveProfile.profileName = "Ada Ferrow";
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        // The name has been saved and the user has logged in before the profile and the network
        // are replaced, so the report is checked against names that came up earlier in the run.
        KrProfileManager.SetInitialValues();
        KrFacebookUtils.Network = new Friends();
        KrAdministration.FacebookEnabled = true;
        KrFacebookUtils.ShowLoginDialog(static _ => { });
        KrFacebookUtils.Network = new Nobody();
        KrAdministration.FacebookEnabled = false;
        // The user's name stands in the middle of this path and the next one begins with the home
        // folder. Both have to turn into "~".
        Log.Info($"/media/{Environment.UserName}/disk is read");
        Log.Error($"{home}/saved can't be written");

        string report = KrErrorReporter.GetLastMessage();

        Assert.Contains("~/saved", report);
        Assert.Contains("/media/~/disk", report);
        Assert.DoesNotContain("Ada Ferrow", report);
        Assert.DoesNotContain("ada.ferrow", report);
        Assert.DoesNotContain(home, report);
        Assert.NotEqual(Environment.MachineName, KrDeviceSpecs.deviceModel);
    }

    /// <summary>
    /// The empty body compiles because the interface gives its members default implementations.
    /// Friends replaces two of them.
    /// </summary>
    private sealed class Nobody : IKrSocialNetwork;

    private sealed class Friends : IKrSocialNetwork
    {
        public string UserId => "ada.ferrow";

        public void LogIn(IReadOnlyList<string> permissions, Action<string> answer) => answer("");
    }

    /// <summary>
    /// Https passes for an outside host, while plain http passes for the loopback address and not
    /// for example.com. Another scheme or an empty text is refused.
    /// </summary>
    [Theory]
    [InlineData("https://example.com/a", true)]
    [InlineData("http://127.0.0.1:80/", true)]
    [InlineData("http://example.com/a", false)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("", false)]
    public void OnlySafeAddressesAreAsked(string address, bool isAllowed) => Assert.Equal(isAllowed, ServiceSettings.IsSafe(address));

    private static void Configure(string settings)
    {
        // Settings already read are dropped, so that the next use reads the file written here.
        ServiceSettings.Forget();
        File.WriteAllText(ServiceSettings.FilePath, settings);
    }

    private static void Await(Func<bool> isOver) => ServiceFixture.Await(isOver, MostFrames);

    /// <summary>Opens every prepared mail.</summary>
    private sealed class MailProgram : IDesktop
    {
        int IDesktop.Ask(string title, string text, IReadOnlyList<string> buttons) => 0;

        /// <summary>
        /// True tells the game that the mail was opened. An address with another scheme counts as
        /// not opened.
        /// </summary>
        bool IDesktop.Open(Uri address) => address.Scheme == "mailto";
    }

    private sealed class Mailbox : MessageStore
    {
        public readonly List<MimeMessage> Mails = [];

        public override Task<SmtpResponse> SaveAsync(
            ISessionContext context, IMessageTransaction transaction, ReadOnlySequence<byte> buffer, CancellationToken cancellationToken)
        {
            using var stream = new MemoryStream(buffer.ToArray());
            // The server may store mails on another thread than the test's, so adding is done
            // under a lock.
            lock (Mails) Mails.Add(MimeMessage.Load(stream, cancellationToken));
            return Task.FromResult(SmtpResponse.Ok);
        }
    }
}
