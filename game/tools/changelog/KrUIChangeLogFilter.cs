/*
 * Draws one condition of the change log's filter as a row of controls, and writes each choice
 * straight into the KrChangeLogFilter it was given. Build makes the controls; SetData must then
 * hand over the filter before they are used, since the handlers and the remove button go through
 * filterData. After a write, Change has the window evaluate its records again.
 */
namespace Kr.UI;

/// <summary>A row in which one condition on the change log is chosen.</summary>
public sealed class KrUIChangeLogFilter : KrBehaviour
{
    private const float Height = 84, Gap = 16, LogicWidth = 150, PropertyWidth = 260, ConditionWidth = 300;

    public KrChangeLogFilter filterData = null!;
    public KrUIChangeLogWindow parentWindow = null!;

    private Dropdown logic = null!;
    private Dropdown property = null!;
    private Dropdown condition = null!;
    private InputField text = null!;

    /// <summary>Stands in the place of the logic choice in the first row.</summary>
    private Text filler = null!;

    public static KrUIChangeLogFilter Build(ScrollView list, KrUIChangeLogWindow window)
    {
        Kit row = Kit.Row(list, Height, "Filter");
        KrUIChangeLogFilter filter = row.Parent.Add<KrUIChangeLogFilter>();
        filter.parentWindow = window;
        Area place = row.Area.Inset(0, 6);
        // The logic choice and the word "Only" share this rectangle, so SetData and
        // HideLogicOperator show one and hide the other.
        Area logicPlace = place.CutLeft(LogicWidth, Gap);
        filter.logic = row.Choice(logicPlace, Enum.GetNames<LogicOperator>(), 0, filter.SetLogic);
        filter.filler = row.Label(logicPlace, "Only", Lettering.Body, Palette.SoftText);
        filter.property = row.Choice(place.CutLeft(PropertyWidth, Gap), KrChangeLogFilter.properties, 0, filter.SetProperty);
        filter.condition = row.Choice(place.CutLeft(ConditionWidth, Gap), Enum.GetNames<ConditionOperator>(), 0, filter.SetCondition);
        // The id is read when the button is pressed, so it is that of the filter SetData gave
        // last.
        row.IconButton(place.CutRight(Kit.ButtonHeight, Gap), "x50_Icons_Plus",
            () => window.RemoveFilter(filter.filterData.id), turn: 45);
        filter.text = row.Field(place, "", changed: filter.SetText);
        return filter;
    }

    /// <param name="position">Its place among the rows, from 1.</param>
    public void SetData(KrChangeLogFilter filter, int position)
    {
        // The window's filterList holds the same object, so what the row writes here is what the
        // next evaluation reads.
        filterData = filter;
        filler.Object.SetActive(position == 1);
        logic.Object.SetActive(position != 1);
        logic.SetQuietly((int)filter.connection);
        property.SetQuietly(filter.selectedProperty);
        condition.SetQuietly((int)filter.condition);
        text.SetQuietly(filter.compareStringValue);
        Object.SetActive(true);
    }

    /// <summary>The first row has nothing before it to be joined with.</summary>
    public void HideLogicOperator()
    {
        // The window starts its chain from true, and true AND x is x, so the first filter's own
        // result counts.
        filterData.connection = LogicOperator.AND;
        logic.Object.SetActive(false);
        filler.Object.SetActive(true);
    }

    private void SetLogic(int value) => Change(() => filterData.connection = (LogicOperator)value);

    private void SetProperty(int value) => Change(() => filterData.selectedProperty = value);

    private void SetCondition(int value) => Change(() => filterData.condition = (ConditionOperator)value);

    private void SetText(string value) => Change(() => filterData.compareStringValue = value);

    /// <summary>
    /// The value is stored first, because FilterHasChanged evaluates at once.
    /// </summary>
    private void Change(Action set)
    {
        set();
        parentWindow.FilterHasChanged();
    }
}
