using Kr;
using Kr.Engine;
using Kr.UI;

namespace Game.Tests;

public sealed class UiChangeLogTests : UiFixture
{
    [Fact]
    public void A_change_shows_its_colour_and_only_leads_to_where_it_can_be_seen()
    {
        KrUIChangeLogWindow window = KrUIChangeLogWindow.Create();
        window.Fill(
        [
            new() { title = "A bridge", category = "World", colorID = 5, date = "1.2.", author = "Ann" },
            new() { title = "A hole", category = "World", colorID = 6, hasLocation = true },
        ]);
        window.Show();

        KrUIChangeLogEntry[] rows = [.. window.Object.GetAllInChildren<KrUIChangeLogEntry>()];

        Assert.Equal(["<color=#FFCC00>[World] </color>A bridge", "<color=#FF00FF>[World] </color>A hole"],
            rows.Select(static row => row.title.Content));
        Assert.Equal("1.2.\n<color=#FFCC00>Ann</color>", rows[0].date.Content);
        Assert.Equal([false, true], rows.Select(static row => row.gotoButton.HasFunctionality));
        Click(rows[0].gotoButton);
        rows[0].GotoPosition();
    }

    [Fact]
    public void Credits_name_people_after_their_organisation()
    {
        KrUICreditsEntry row = KrUICreditsEntry.Build(Kit.On(KrUIRootElement.NewCanvas("Credits", KrUILayer.Menu)).List(Kit.Page));

        row.SetData("Builders", ["Ann", "Ben", "Cem"]);

        Assert.Equal(("Builders", "Ann, Ben, Cem"), (row.organisation_label.Content, row.members_label.Content));
    }
}
