namespace Kr.UI;

/// <summary>An organisation and its people.</summary>
public sealed class KrUICreditsDataEntry(string organisation, params string[] members)
{
    public string organisation = organisation;
    public List<string> members = [.. members];

    /// <summary>Where its logo is, if it has one.</summary>
    public string logoResourcePath = "";
}
