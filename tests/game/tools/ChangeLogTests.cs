/*
 * Tests the change log window and its filters on a small document with three entries and one
 * preset. Open loads the document and fills the window, and Shown reads back the ids that pass the
 * filters.
 */
using Kr;
using Kr.UI;

namespace Game.Tests;

public sealed class ChangeLogTests : UiFixture
{
    /// <summary>
    /// The unknown key and the entries without a location must not stop the reading.
    /// </summary>
    private const string Document = """
        {
          "idCount": 3, "unknown": true,
          "changeLogEntries": [
            { "id": 1, "author": "Ann", "title": "Axles", "date": "01.02.2019",
              "hasLocation": true, "Location": { "x": 1, "y": 2, "z": 3 } },
            { "id": 2, "author": "Ben", "title": "Brakes", "date": "01.01.2019" },
            { "id": 3, "author": "Ann", "title": "Brakes", "date": "05.03.2020" }
          ],
          "changeLogFilterPresets": [ { "title": "Ann's",
            "filterList": [ { "condition": 0, "compareStringValue": "ANN", "caseSensitive": false } ] } ]
        }
        """;

    [Fact]
    public void FiltersJoinTheirResults()
    {
        KrUIChangeLogWindow window = Open();
        Assert.Equal([1, 2, 3], Shown(window));
        // Choice 0 is no preset, so 1 is the first in the document. It ignores case: "ANN" finds
        // both entries by Ann.
        window.UpdateFilter(1);
        Assert.Equal([1, 3], Shown(window));

        var brakes = new KrChangeLogFilter { selectedProperty = 1 };
        window.AddFilter(brakes);
        window.FilterHasChanged();
        Assert.Equal([1, 2, 3], Shown(window)); // an empty one lets all through, whatever came before
        // Joined by AND, the preset's {1, 3} and the titles' {2, 3} leave 3; joined by OR they
        // give all three.
        brakes.compareStringValue = "Brake";
        // Changing a filter's fields does not refresh the list by itself, so the window has to be
        // told.
        window.FilterHasChanged();
        Assert.Equal([3], Shown(window));
        brakes.connection = LogicOperator.OR;
        window.FilterHasChanged();
        Assert.Equal([1, 2, 3], Shown(window));
        window.RemoveFilter(brakes.id);
        Assert.Equal([1, 3], Shown(window));
        window.UpdateFilter(0);
        Assert.Equal([1, 2, 3], Shown(window));
    }

    [Fact]
    public void DatesAreComparedAsDates()
    {
        KrChangeLogEntry entry = KrChangeLogData.Read(Document)!.changeLogEntries[0];
        Assert.Equal(new(1, 2, 3), entry.Location);
        Assert.True(Passes(ConditionOperator.GREATER_THAN, "01.01.2019"));
        // The entry bears this very date, so the comparison includes equality.
        Assert.True(Passes(ConditionOperator.LESS_THAN, "01.02.2019"));
        // As text "01.02.2019" would come before "31.01.2019"; as a date, with the day first, it
        // comes after.
        Assert.False(Passes(ConditionOperator.LESS_THAN, "31.01.2019"));

        bool Passes(ConditionOperator how, string date) =>
            new KrChangeLogFilter { selectedProperty = 3, condition = how, compareStringValue = date }.Evaluate(true, entry);
    }

    [Fact]
    public void ADamagedDocumentShowsNothing()
    {
        using var log = new RecordedLog();
        Assert.False(Open().LoadData("{ \"changeLogEntries\": [ "));
        Assert.Contains("COULD NOT LOAD ASSET", log.Errors);
    }

    private static KrUIChangeLogWindow Open()
    {
        KrUIChangeLogWindow window = KrUIChangeLogWindow.Create();
        Assert.True(window.LoadData(Document));
        window.Fill(KrChangeLogData.Read(Document)!.changeLogEntries);
        return window;
    }

    private static long[] Shown(KrUIChangeLogWindow window) => [.. window.FilteredEntries.Select(static entry => entry.id)];
}
