using System.Globalization;
using System.Text;
using System.Xml;
using System.Xml.Linq;

namespace Kr.Debugging.Mantis;

/// <summary>A number and a name that the tracker knows something by.</summary>
public sealed record ObjectRef(int Id, string Name);

/// <summary>What the tracker says when it refuses a call, or why none got through.</summary>
public sealed class TrackerException(string message) : Exception(message);

/// <summary>
/// Speaks the tracker's public SOAP interface. Name and password go with each call, so that only an encrypted address or a program on this
/// computer is called. Each call waits for its answer: make it on another thread than the game's.
/// </summary>
public sealed class TrackerClient(string address, string user, string password) : IDisposable
{
    private const string StatusEnumeration = "status";

    private static readonly XNamespace soap = "http://schemas.xmlsoap.org/soap/envelope/";
    private static readonly XNamespace types = "http://www.w3.org/2001/XMLSchema-instance";
    private static readonly XNamespace service = "http://futureware.biz/mantisconnect";
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(7);

    private readonly HttpClient http = new() { Timeout = patience };

    public string User => user;

    public void Dispose() => http.Dispose();

    /// <summary>Any call that the tracker answers only to those it knows.</summary>
    public void CheckLogin() => GetEnumeration(StatusEnumeration);

    /// <summary>The labels of "severity" and the like, in the tracker's order.</summary>
    public List<string> GetEnumeration(string name)
    {
        string pairs = Call("mc_config_get_string", new XElement("config_var", $"{name}_enum_string")).Value;
        return [.. pairs.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(static pair => pair[(pair.IndexOf(':') + 1)..])];
    }

    public List<ObjectRef> GetProjects() => [.. Items(Call("mc_projects_get_user_accessible")).Select(ReadRef)];

    public List<string> GetCategories(int project) =>
        [.. Items(Call("mc_project_get_categories", new XElement("project_id", project))).Select(static item => item.Value)];

    public List<ObjectRef> GetCustomFields(int project) =>
        [.. Items(Call("mc_project_get_custom_fields", new XElement("project_id", project)))
            .Select(static item => ReadRef(Child(item, "field")))];

    /// <summary>The number of the new issue.</summary>
    public int AddIssue(Issue issue)
    {
        if (issue.Summary.Trim().Length == 0) throw new TrackerException("An issue needs a summary.");
        if (issue.Description.Trim().Length == 0) throw new TrackerException("An issue needs a description.");
        return ReadNumber(Call("mc_issue_add", issue.ToXml()));
    }

    public Issue GetIssue(int issue) => Issue.FromXml(Call("mc_issue_get", new XElement("issue_id", issue)));

    /// <summary>The issues of a project that a filter lets through, a page of them.</summary>
    /// <param name="filter">One that the tracker has stored for the project.</param>
    /// <param name="page">Counts from 1.</param>
    public List<Issue> FindIssues(int project, int filter, int page, int pageSize) => [.. Items(Call("mc_filter_get_issues",
        new XElement("project_id", project), new XElement("filter_id", filter), new XElement("page_number", page),
        new XElement("per_page", pageSize))).Select(Issue.FromXml)];

    /// <summary>The number of the attachment.</summary>
    public int AddAttachment(int issue, string name, string extension, byte[] content) => ReadNumber(Call("mc_issue_attachment_add",
        new XElement("issue_id", issue), new XElement("name", name), new XElement("file_type", TypeOf(extension)),
        new XElement("content", Convert.ToBase64String(content))));

    private static string TypeOf(string extension) => extension.ToLowerInvariant() switch
    {
        ".jpg" => "image/jpeg",
        ".txt" => "text/plain",
        _ => "application/octet-stream",
    };

    private static IEnumerable<XElement> Items(XElement list) => list.Elements().Where(static item => item.Name.LocalName == "item");

    internal static XElement Child(XElement parent, string name) =>
        parent.Elements().FirstOrDefault(child => child.Name.LocalName == name)
        ?? throw new TrackerException($"The answer lacks \"{name}\".");

    internal static ObjectRef ReadRef(XElement thing) => new(ReadNumber(Child(thing, "id")), Child(thing, "name").Value);

    internal static int ReadNumber(XElement element) => int.TryParse(element.Value, CultureInfo.InvariantCulture, out int number)
        ? number
        : throw new TrackerException($"The answer is no number: \"{element.Value}\".");

    /// <summary>Gives what the tracker returned.</summary>
    private XElement Call(string operation, params XElement[] arguments)
    {
        if (!ServiceSettings.IsSafe(address)) throw new TrackerException("The tracker's address must begin with https.");
        var body = new XElement(service + operation, new XAttribute(XNamespace.Xmlns + "tracker", service),
            new XElement("username", user), new XElement("password", password), arguments);
        var envelope = new XElement(soap + "Envelope", new XAttribute(XNamespace.Xmlns + "soap", soap),
            new XAttribute(XNamespace.Xmlns + "xsi", types), new XElement(soap + "Body", body));
        using var request = new HttpRequestMessage(HttpMethod.Post, address)
        {
            Content = new StringContent(envelope.ToString(SaveOptions.DisableFormatting), Encoding.UTF8, "text/xml"),
        };
        request.Headers.Add("SOAPAction", $"\"{address}/{operation}\"");
        XElement answer = Read(Send(request));
        if (answer.Name.LocalName == "Fault") throw new TrackerException(Child(answer, "faultstring").Value);
        return answer.Elements().FirstOrDefault() ?? answer;
    }

    private string Send(HttpRequestMessage request)
    {
        try
        {
            using HttpResponseMessage response = http.Send(request);
            using var reader = new StreamReader(response.Content.ReadAsStream(), Encoding.UTF8);
            return reader.ReadToEnd();
        }
        catch (TaskCanceledException) { throw new TrackerException("The tracker has not answered in time."); }
        catch (Exception e) when (e is HttpRequestException or IOException) { throw new TrackerException(e.Message); }
    }

    /// <summary>The first thing in the envelope's body.</summary>
    private static XElement Read(string answer)
    {
        try
        {
            XElement envelope = XElement.Parse(answer);
            return Child(envelope, "Body").Elements().First();
        }
        catch (Exception e) when (e is XmlException or InvalidOperationException)
        {
            throw new TrackerException("The answer is not the tracker's.");
        }
    }
}
