namespace Kr;

/// <summary>One condition on the records of the change log. An empty one lets all through.</summary>
public sealed class KrChangeLogFilter : KrSearchFilter
{
    public static readonly string[] properties = ["Author", "Title", "Description", "Date", "Category"];

    private static int indexCounter;

    /// <summary>What of a record is compared, as a number in <see cref="properties"/>.</summary>
    public int selectedProperty;
    public int id = indexCounter++;

    public KrChangeLogFilter() { }

    public KrChangeLogFilter(KrChangeLogFilter other) : base(other)
    {
        selectedProperty = other.selectedProperty;
        id = other.id;
    }

    /// <summary>The result of the filters so far, joined with this one's.</summary>
    public bool Evaluate(bool preCondition, KrChangeLogEntry entry)
    {
        if (compareStringValue.Length == 0) return true;
        bool isPassed = IsPassedBy(entry);
        return connection switch
        {
            LogicOperator.AND => preCondition && isPassed,
            LogicOperator.OR => preCondition || isPassed,
            _ => preCondition,
        };
    }

    private bool IsPassedBy(KrChangeLogEntry entry)
    {
        switch (selectedProperty >= 0 && selectedProperty < properties.Length ? properties[selectedProperty] : "")
        {
            case "Author": return StringCompare(entry.author);
            case "Title": return StringCompare(entry.title);
            case "Description": return StringCompare(entry.description);
            case "Date": return DateCompare(entry.date);
            case "Category": return StringCompare(entry.category);
            default:
                Log.Warning("Fall through: Property not found!");
                return false;
        }
    }
}
