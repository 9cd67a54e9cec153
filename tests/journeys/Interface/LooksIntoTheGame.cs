/*
 * Walks through the developer tools, most of them reached through Choose on the options page, and
 * checks what each shows or writes. Begin sets up a local tracker, its settings file and the
 * development option before the base class begins. Serve answers the game's SOAP calls and
 * collects issues in filed, which FileAnIssue reads once the window has closed. Until waits for
 * the game, while Await also gives real time to files and the server. The server is closed as the
 * last step of Play.
 */
using System.Net;
using System.Numerics;
using System.Text;
using System.Xml.Linq;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// A developer looks at wheels and drawings, reads the logs, takes a picture for a report, writes the texts as a table, changes one and
/// sees it, and files an issue at a tracker on this computer.
/// </summary>
public sealed class LooksIntoTheGame : Journey
{
    /// <summary>
    /// The namespace of the SOAP envelope is needed only for answers, as requests are read by
    /// position and not by name.
    /// </summary>
    private const string Space = "http://schemas.xmlsoap.org/soap/envelope/";

    private LocalServer server = null!;
    /// <summary>
    /// Holds the XML of each issue that Serve received, in order of arrival.
    /// </summary>
    private readonly List<string> filed = [];

    protected override void Begin()
    {
        // The server comes first because its address goes into the settings file below.
        server = new LocalServer(Serve);
        Directory.CreateDirectory(Folders.Persistent);
        File.WriteAllLines(Path.Combine(Folders.Persistent, "services.ini"),
            ["[tracker]", "url=" + server.Address, "project=Groundwork"]);
        LaunchOptions.Take(["--development"]);
        base.Begin();
    }

    protected override void Play()
    {
        TakeTheSeat();
        Pass(1);
        ShowWheels();
        ReadLogs();
        TakeAPictureForAReport();
        ChangeAText();
        FileAnIssue();
        server.Close();
    }

    private void ShowWheels()
    {
        SitIn(KrMachine.MachineID.DROVIK_VX_Tractor);
        Choose("Wheels of the machine");
        ClickOn("Close");
        Hold(KeyCode.W, 2);
        Picture("wheels");
        string lines = Find<KrTelemetryDisplay>().Object.GetInChildren<KrUIText>()!.Content;
        Check(lines.Split('\n').Length > 4 && lines.Contains("Td:"), $"each wheel has its line: {lines}");
        // Both overlays are switched off so that they do not lie over the later pictures.
        KrTelemetryDisplay.Show(false);
        Kr.Debugging.KrDebugDraw.IsShown = false;
    }

    private void ReadLogs()
    {
        Choose("The game's own log");
        Until(static () => Find<KrUIAdvancedConsole>().Object.ActiveSelf, "the log is open");
        Pass(0.5f);
        Picture("log");
        // The place is noted with the log already open, so any movement after this comes from the
        // key getting through to the machine.
        Vector3 place = KrMachineManager.CurrentMachine!.GetPosition();
        Hold(KeyCode.W, 1);
        Check(Vector3.Distance(KrMachineManager.CurrentMachine.GetPosition(), place) < 0.1f, "nothing drives beneath the log");
        LeaveByEscape(Find<KrUIAdvancedConsole>());
        Choose("Change log");
        Pass(0.5f);
        Picture("change log");
        Check(Find<KrUIChangeLogWindow>().Object.GetAllInChildren<KrUIChangeLogEntry>().Count > 3, "it lists changes");
        Press(Find<KrUIChangeLogWindow>(), "Close");
    }

    /// <summary>Back closes what is in front, and nothing opens behind it.</summary>
    private void LeaveByEscape(Component window)
    {
        Tap(KeyCode.Escape);
        // Asking for a running game as well catches a menu that opens behind the closed window and
        // keeps the game halted.
        Until(() => !window.Object.ActiveSelf && KrAdministration.GameRunning, "Escape closes the window, and the game goes on", 2);
    }

    private void TakeAPictureForAReport()
    {
        Choose("Report a fault");
        KrUIBetaReportWindow report = Find<KrUIBetaReportWindow>();
        for (int i = 1; i <= 2; i++)
        {
            Press(report, "Add a screenshot");
            // The count must grow by one each round, so a second picture that replaced the first
            // would fail. The report window must be active again too.
            Until(() => report.Object.GetAllInChildren<Button>().Count(static b => b.Object.Name == "Thumbnail") == i && report.IsActive,
                "the picture is kept", 5);
            Pass(1); // their names have whole seconds
        }
        Picture("report");
        Vector2[] places = [.. report.Object.GetAllInChildren<Button>().Where(static b => b.Object.Name == "Thumbnail").Select(Middle)];
        Check(MathF.Abs(places[0].X - places[1].X) > 100, "the pictures lie side by side");
        LeaveByEscape(report);
    }

    private void ChangeAText()
    {
        Choose("Write the texts as a table");
        ClickAccept();
        Pass(0.5f);
        // Single throws when no table was written, and also when there is more than one.
        string table = Directory.GetFiles(Folders.Persistent, "all.csv", SearchOption.AllDirectories).Single();
        string texts = File.ReadAllText(table);
        // Replace changes nothing when the pair is missing, so its presence is checked before the
        // text is swapped.
        Check(texts.Contains("\"okay\",\"Okay\""), "the table has the text");
        File.WriteAllText(table, texts.Replace("\"okay\",\"Okay\"", "\"okay\",\"Splendid\""));
        Pass(1);
        ClickOn("Fetch the texts anew");
        Await(static () => KrText.okay.Translate() == "Splendid", "the new text is there");
        ClickOn("Close");
    }

    private void FileAnIssue()
    {
        Choose("Report to the bug tracker");
        KrUIMantisWindow window = Find<KrUIMantisWindow>();
        // The window is opened and left once before the real report, to try Escape on it as well.
        LeaveByEscape(window);
        Choose("Report to the bug tracker");
        Fill(window, "User name", "tester");
        Fill(window, "Password", "secret");
        Press(window, "Login");
        // A group in the window that has faded to exactly 0 is the sign that the login has gone
        // through.
        Await(() => window.Object.GetAllInChildren<CanvasGroup>().Any(static group => group.Alpha == 0), "the tester is logged in");
        Fill(window, "Summary", "Axle too short");
        Fill(window, "Description", "It does not reach the wheel.");
        Pass(0.4f);
        Picture("issue");
        Press(window, "Send");
        Await(() => !window.Object.ActiveSelf, "the report is sent");
        // Exactly one issue also rules out that a single press of Send filed it twice.
        Check(filed.Count == 1 && filed[0].Contains("Axle too short"), "one issue was filed");
    }

    /// <summary>Presses a control on the page "Options", which is scrolled to it.</summary>
    private void Choose(string name)
    {
        // An open menu is taken to be on the options page already. Otherwise a hold of 1.3 seconds
        // on the menu button leads to the mission helper page, and from there to the options.
        if (!KrUIManager.ActiveMenu)
        {
            PointAt(Middle(KrUIHUDController.Instance!.ButtonCompanyMenu));
            Hold(KeyCode.MouseLeft, 1.3f);
            Arrive(ScreenType.DebugMissionHelper);
            ClickOn("Options");
            Arrive(ScreenType.DebugOptions);
        }
        Selectable control = Control(name);
        // A control scrolled out of sight cannot be clicked, so the list is moved first and given
        // a moment to settle.
        control.Object.GetInParents<ScrollView>()!.Show(control.Object.UiRect);
        Pass(0.3f);
        ClickOn(name);
    }

    /// <summary>Files and servers take their time, however fast the frames go by.</summary>
    private void Await(Func<bool> isOver, string what)
    {
        // Up to 400 rounds of 25 ms give at least 10 seconds of real time before it fails, and
        // frames go on meanwhile so the game can take in the result.
        for (int i = 0; i < 400 && !isOver(); i++)
        {
            Step();
            Thread.Sleep(25);
        }
        Check(isOver(), what);
    }

    /// <summary>
    /// Finds windows that are still closed too. Single throws unless exactly one exists.
    /// </summary>
    private static T Find<T>() where T : Component => Scenes.FindAll<T>(includeInactive: true).Single();

    private void Press(Component window, string name)
    {
        Selectable? found = window.Object.GetAllInChildren<Selectable>().Find(control => control.Object.Name == name);
        Check(found, $"there is \"{name}\"");
        SceneObject? top = EventSystem.TopObjectAt(Middle(found!));
        // The topmost object may be a label inside the button, so its nearest Selectable is
        // compared and not the object itself.
        Check(top && top!.GetInParents<Selectable>() == found, $"\"{name}\" can be clicked, and is not covered by {top}");
        Click(Middle(found!));
        Pass(0.3f);
    }

    private void Fill(Component window, string placeholder, string text)
    {
        // Fields are known by their grey hint text; one whose placeholder is no Text is passed
        // over.
        InputField? field = window.Object.GetAllInChildren<InputField>()
            .Find(field => field.Placeholder is Text words && words && words.Content == placeholder);
        Check(field, $"there is a field for \"{placeholder}\"");
        // The click gives the field the focus, which decides where the typed text goes.
        Click(Middle(field!));
        Type(text);
    }

    /// <summary>Answers as the tracker does.</summary>
    private async Task Serve(HttpListenerContext call)
    {
        using var reader = new StreamReader(call.Request.InputStream, Encoding.UTF8);
        // Goes from the envelope to its only child, the body, and on to the only call in it. A
        // request with a header as well would make Single throw.
        XElement asked = XElement.Parse(await reader.ReadToEndAsync()).Elements().Single().Elements().Single();
        // The issue is stored before the answer goes out, so it is in the list by the time the
        // game learns that it was sent.
        if (asked.Element("issue") is { } issue) filed.Add(issue.ToString());
        byte[] answer = Encoding.UTF8.GetBytes(
            $"<e:Envelope xmlns:e='{Space}'><e:Body><Response><return>{Answer(asked)}</return></Response></e:Body></e:Envelope>");
        await call.Response.OutputStream.WriteAsync(answer);
        call.Response.Close();
    }

    /// <summary>
    /// The text goes unescaped into the envelope, so items become real elements and must be
    /// well-formed. The project name matches the one Begin writes to services.ini, and a call not
    /// listed gets an empty return.
    /// </summary>
    private static string Answer(XElement asked) => asked.Name.LocalName switch
    {
        "mc_config_get_string" => "10:low,20:high",
        "mc_projects_get_user_accessible" => "<item><id>7</id><name>Groundwork</name></item>",
        "mc_project_get_categories" => "<item>General</item><item>Machines</item>",
        "mc_issue_add" => "41",
        "mc_issue_attachment_add" => "5",
        _ => "",
    };
}
