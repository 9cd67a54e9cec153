using System.Globalization;
using System.Xml.Linq;

namespace Kr.Debugging.Mantis;

/// <summary>A fault as the tracker files it.</summary>
public sealed record Issue
{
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
    public DateTime Submitted { get; init; } = DateTime.Now;
    public List<(ObjectRef Field, string Value)> CustomFields { get; init; } = [];

    internal XElement ToXml()
    {
        var issue = new XElement("issue", new XElement("project", Ref(Project)), new XElement("category", Category),
            new XElement("reproducibility", Named(Reproducibility)), new XElement("severity", Named(Severity)),
            new XElement("priority", Named(Priority)), new XElement("reporter", Named(Reporter)), new XElement("summary", Summary),
            new XElement("description", Description), new XElement("steps_to_reproduce", StepsToReproduce),
            new XElement("additional_information", AdditionalInformation), new XElement("os", System), new XElement("platform", Platform),
            new XElement("date_submitted", Submitted.ToString("o", CultureInfo.InvariantCulture)));
        if (Handler.Length > 0) issue.Add(new XElement("handler", Named(Handler)));
        if (CustomFields.Count > 0) issue.Add(new XElement("custom_fields", CustomFields.Select(static entry =>
            new XElement("item", new XElement("field", Ref(entry.Field)), new XElement("value", entry.Value)))));
        return issue;
    }

    private static XElement Named(string name) => new("name", name);

    private static XElement[] Ref(ObjectRef thing) => [new("id", thing.Id), new("name", thing.Name)];
}
