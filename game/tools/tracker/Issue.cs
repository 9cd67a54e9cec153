/*
 * Holds one issue of the tracker and turns it into XML and back. ToXml writes what a new issue
 * needs, and FromXml reads an answer and puts empty values where texts or names are missing. Both
 * must use the same element names, so a field that is added or renamed has to be changed in both.
 */
using System.Globalization;
using System.Xml.Linq;

namespace Kr.Debugging.Mantis;

/// <summary>A fault as the tracker files it.</summary>
public sealed record Issue
{
    /// <summary>0 until it is filed.</summary>
    public int Id { get; init; }
    public required ObjectRef Project { get; init; }
    public string Category { get; init; } = "";
    public string Reproducibility { get; init; } = "";
    public string Severity { get; init; } = "";
    public string Priority { get; init; } = "";
    public string Reporter { get; init; } = "";

    /// <summary>Empty for nobody.</summary>
    public string Handler { get; init; } = "";
    public string Summary { get; init; } = "";
    public string Description { get; init; } = "";
    public string StepsToReproduce { get; init; } = "";
    public string AdditionalInformation { get; init; } = "";
    public string System { get; init; } = "";
    public string Platform { get; init; } = "";
    /// <summary>
    /// Local time by default. ToXml writes it in the round-trip format, which carries the offset
    /// from UTC, so the moment stays clear to a reader in another time zone.
    /// </summary>
    public DateTime Submitted { get; init; } = DateTime.Now;
    /// <summary>
    /// The property is set once, but the list stays open: CreateIssue in KrUIMantisWindow adds
    /// entries after the issue has been made.
    /// </summary>
    public List<(ObjectRef Field, string Value)> CustomFields { get; init; } = [];

    internal XElement ToXml()
    {
        // The Id is left out, as the tracker gives it on filing. Severity, priority, reporter and
        // the like are sent as an element with a name inside, while the project goes with both id
        // and name.
        var issue = new XElement("issue", new XElement("project", Ref(Project)), new XElement("category", Category),
            new XElement("reproducibility", Named(Reproducibility)), new XElement("severity", Named(Severity)),
            new XElement("priority", Named(Priority)), new XElement("reporter", Named(Reporter)), new XElement("summary", Summary),
            new XElement("description", Description), new XElement("steps_to_reproduce", StepsToReproduce),
            new XElement("additional_information", AdditionalInformation), new XElement("os", System), new XElement("platform", Platform),
            new XElement("date_submitted", Submitted.ToString("o", CultureInfo.InvariantCulture)));
        // An issue for nobody has no handler element at all, instead of one with an empty name.
        // The custom fields below are likewise left out when there are none.
        if (Handler.Length > 0) issue.Add(new XElement("handler", Named(Handler)));
        if (CustomFields.Count > 0) issue.Add(new XElement("custom_fields", CustomFields.Select(static entry =>
            new XElement("item", new XElement("field", Ref(entry.Field)), new XElement("value", entry.Value)))));
        return issue;
    }

    /// <summary>Reads an issue that the tracker has sent. What it leaves out is empty.</summary>
    internal static Issue FromXml(XElement issue)
    {
        // A date that is missing or unreadable becomes the default DateTime, not the present time,
        // so it can be told from a real one. One with an offset is turned into local time.
        return new Issue
        {
            Id = TrackerClient.ReadNumber(TrackerClient.Child(issue, "id")),
            Project = TrackerClient.ReadRef(TrackerClient.Child(issue, "project")),
            Category = Text("category"), Reproducibility = Name("reproducibility"), Severity = Name("severity"),
            Priority = Name("priority"), Reporter = Name("reporter"), Handler = Name("handler"), Summary = Text("summary"),
            Description = Text("description"), StepsToReproduce = Text("steps_to_reproduce"),
            AdditionalInformation = Text("additional_information"), System = Text("os"), Platform = Text("platform"),
            Submitted = DateTime.TryParse(Text("date_submitted"), CultureInfo.InvariantCulture, out DateTime date) ? date : default,
            CustomFields = [.. (Find(issue, "custom_fields")?.Elements() ?? []).Select(static item =>
                (TrackerClient.ReadRef(TrackerClient.Child(item, "field")), Find(item, "value")?.Value ?? ""))],
        };

        string Text(string field) => Find(issue, field)?.Value ?? "";

        // Looks two levels deep, for the name inside the field's element. If either is missing the
        // result is empty.
        string Name(string field) => Find(issue, field) is { } thing ? Find(thing, "name")?.Value ?? "" : "";
    }

    /// <summary>
    /// Compares the local name, so an XML namespace on the answer does not matter. It looks at
    /// direct children and takes the first match; a "name" deeper down is not found by mistake.
    /// </summary>
    private static XElement? Find(XElement parent, string name) => parent.Elements().FirstOrDefault(child => child.Name.LocalName == name);

    private static XElement Named(string name) => new("name", name);

    private static XElement[] Ref(ObjectRef thing) => [new("id", thing.Id), new("name", thing.Name)];
}
