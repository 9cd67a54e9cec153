/*
 * Checks the client of the issue tracker against a LoopbackServer that speaks just enough SOAP.
 * The server hands each request to Answer, which checks the password, picks a reply by the name of
 * the called method and stores filed issues in a list. The tests log in with KrMantis.Connect,
 * file and read issues, and compare both the results and the raw requests. The session is static,
 * so Dispose disconnects it before the server goes.
 */
using System.Xml.Linq;
using Kr;
using Kr.Debugging.Mantis;

namespace Game.Tests;

public sealed class TrackerTests : IDisposable
{
    /// <summary>
    /// Filled by Answer while a request is handled and read by the tests once the call has
    /// returned.
    /// </summary>
    private readonly List<XElement> issues = [];
    private readonly LoopbackServer server;

    public TrackerTests() => server = new LoopbackServer(Answer);

    public void Dispose()
    {
        KrMantis.Disconnect();
        server.Dispose();
    }

    [Fact]
    public void AnIssueIsFiledWithItsAttachment()
    {
        Assert.Equal("", KrMantis.Connect("tester", "secret", server.Address, "Groundwork"));
        // The number 7 comes from the server's list of projects, where it is found by the name
        // "Groundwork".
        Assert.Equal((true, 7), (KrMantis.loggedIn, KrMantis.projectID));
        Assert.Equal(["General", "Machines"], KrMantis.Categories);
        // The server sends "50:minor,80:crash", of which the names are kept here.
        Assert.Equal(["minor", "crash"], KrMantis.Severities);

        // A field that the project does not have gives null, so the caller must check before
        // taking the value.
        Assert.Null(KrMantis.GetCustomFieldForIssue("Position", "1:2"));
        int number = KrMantis.IssueAdd(new Issue
        {
            Project = KrMantis.project!, Category = "Machines", Severity = "crash", Summary = "Axle < wheel & more",
            Description = "It breaks.",
            CustomFields = [KrMantis.GetCustomFieldForIssue("Version", "0.1")!.Value],
        });
        Assert.Equal(41, number);
        Assert.Equal(5, KrMantis.IssueAttachmentAdd(number, "log.txt", ".TXT", [1, 2, 3]));

        XElement issue = Assert.Single(issues);
        // The signs "<" and "&" must be escaped on the way out, or the server could not parse the
        // request.
        Assert.Equal("Axle < wheel & more", issue.Element("summary")!.Value);
        Assert.Equal("0.1", issue.Element("custom_fields")!.Element("item")!.Element("value")!.Value);
        // The ending is matched whatever its case, so ".TXT" becomes text/plain. The bytes 1, 2, 3
        // are "AQID" in Base64.
        Assert.Contains("<file_type>text/plain</file_type><content>AQID</content>", server.Requests[^1].Body);
        // A summary of blanks counts as empty and is refused with an exception.
        Assert.Throws<TrackerException>(() => KrMantis.IssueAdd(new Issue { Project = KrMantis.project!, Summary = "   " }));
    }

    [Fact]
    public void IssuesAreFiledInTheBackgroundAndFoundAgain()
    {
        // Zero means that no answer has come yet, since the server's number is 41 and a failure
        // gives -1.
        int filed = 0;
        KrMantis.Connect("tester", "secret", server.Address, "Groundwork");
        var issue = new Issue { Project = KrMantis.project!, Summary = "Axle", Description = "Broken", Handler = "ann" };
        KrMantis.IssueAdd(issue, number => filed = number);
        ServiceFixture.Await(() => filed != 0);
        Assert.Equal(41, filed);

        Issue found = KrMantis.IssueGet(41);
        Assert.Equal((41, "Axle", "ann", new ObjectRef(7, "Groundwork")), (found.Id, found.Summary, found.Handler, found.Project));
        Assert.Equal(["Axle"], KrMantis.IssueSearch(filterID: 2, page: 1, pageSize: 50).Select(static one => one.Summary));
        Assert.Contains("<project_id>7</project_id><filter_id>2</filter_id><page_number>1</page_number><per_page>50</per_page>",
            server.Requests[^1].Body);

        KrMantis.Disconnect();
        // Without a session the background call does not throw here but reports -1 through its
        // callback.
        KrMantis.IssueAdd(issue, number => filed = number);
        ServiceFixture.Await(() => filed == -1);
    }

    /// <summary>
    /// Project names are compared with their case. The address ends with a slash here, and the path
    /// asked for must still not contain two in a row.
    /// </summary>
    [Theory]
    [InlineData("wrong", "Groundwork", "Access denied.")]
    [InlineData("secret", "groundwork", "Could not find project 'groundwork'.")]
    public void AFailedLoginLeavesNoSession(string password, string project, string answer)
    {
        Assert.Equal(answer, KrMantis.Connect("tester", password, server.Address + "/", project));
        Assert.False(KrMantis.loggedIn);
        Assert.Equal("/api/soap/mantisconnect.php", server.Requests[0].Path);
    }

    /// <summary>
    /// The outside address uses plain http, so the login is answered with a text that asks for
    /// https.
    /// </summary>
    [Fact]
    public void APasswordNeverTravelsInTheClear() =>
        Assert.Contains("https", KrMantis.Connect("tester", "secret", "http://tracker.example.com", "Groundwork"));

    private (int, string) Answer(string path, string body)
    {
        XElement call;
        // The envelope holds one body and the body one call. Text that is not XML is answered with
        // 400.
        try { call = XElement.Parse(body).Elements().Single().Elements().Single(); }
        catch (System.Xml.XmlException) { return (400, "malformed"); }
        // The password is checked before the method's name, so a wrong one gets the same fault
        // from each method. SOAP sends faults with status 500.
        if (call.Element("password")?.Value != "secret")
            return (500, Envelope("<f:Fault xmlns:f='x'><faultstring>Access denied.</faultstring></f:Fault>"));
        string result = call.Name.LocalName switch
        {
            "mc_config_get_string" => call.Element("config_var")!.Value == "severity_enum_string" ? "50:minor,80:crash" : "10:new",
            "mc_projects_get_user_accessible" => "<item><id>7</id><name>Groundwork</name></item>",
            "mc_project_get_categories" => "<item>General</item><item>Machines</item>",
            "mc_project_get_custom_fields" => "<item><field><id>3</id><name>Version</name></field></item>",
            "mc_issue_add" => "41",
            "mc_issue_attachment_add" => "5",
            "mc_issue_get" => Filed(),
            "mc_filter_get_issues" => $"<item>{Filed()}</item>",
            _ => "",
        };
        // The issue is kept as it was sent, so that Filed can give its elements back later.
        if (call.Element("issue") is { } issue) issues.Add(issue);
        return (200, Envelope($"<r:Response xmlns:r='http://futureware.biz/mantisconnect'><return>{result}</return></r:Response>"));
    }

    /// <summary>
    /// Single demands that exactly one issue has been filed before it is asked for.
    /// </summary>
    private string Filed() => "<id>41</id>" + string.Concat(issues.Single().Elements());

    private static string Envelope(string content) =>
        $"<e:Envelope xmlns:e='http://schemas.xmlsoap.org/soap/envelope/'><e:Body>{content}</e:Body></e:Envelope>";
}
