using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.UI;

/// <summary>A line for each machine that a mission needs: which of the company's will do, and where it is.</summary>
internal sealed class NeededMachines
{
    private const float LineHeight = 34, IconSize = 28, PlaceWidth = 136;

    private readonly Line[] lines;

    private sealed record Line(SceneObject Row, Image Icon, Text Name, Text Place);

    public NeededMachines(Kit kit, Area place, int most)
    {
        lines = new Line[most];
        for (int i = 0; i < most; i++) lines[i] = Build(kit, place.CutTop(LineHeight));
    }

    public static float HeightOf(int lines) => lines * LineHeight;

    private static Line Build(Kit page, Area row)
    {
        Kit kit = page.Group(row, "Needed machine");
        Image icon = kit.Icon((Sprite?)null, row.X + IconSize / 2, row.MiddleY, IconSize, Palette.SoftText);
        row.CutLeft(IconSize, 10);
        Text place = kit.Label(row.CutRight(PlaceWidth, 10), "", Lettering.Small, Palette.SoftText, TextAlign.Right);
        return new(kit.Parent, icon, kit.Label(row, "", Lettering.SmallStrong, Palette.Text), place);
    }

    /// <summary>What the company lacks comes first. One machine may do several jobs.</summary>
    public void Show(IEnumerable<KrMachineNeed> needs)
    {
        KrMachineNeed[] shown = [.. needs.DistinctBy(static need => need.Own is { } own ? own.machineID.ToString() : need.Name)
            .OrderBy(static need => need.Own is not null)];
        bool hasMore = shown.Length > lines.Length;
        int full = hasMore ? lines.Length - 1 : shown.Length;
        for (int i = 0; i < lines.Length; i++)
        {
            lines[i].Row.SetActive(i < full || hasMore);
            if (i < full) Fill(lines[i], shown[i]);
        }
        if (!hasMore) return;
        Line last = lines[^1];
        last.Icon.Sprite = Icons.Find("x40_Icons_MoreFunctions");
        Write(last, KrText.missions_moreMachines.Translate(shown.Length - full), Palette.SoftText, "", Palette.SoftText);
    }

    private static void Fill(Line line, KrMachineNeed need)
    {
        line.Icon.Sprite = KrUIManager.GetIcon(KrUIMachineFunctionsItem.IconOf(need.Job));
        if (need.Own is not { } own)
            Write(line, need.Name, Palette.Text, KrText.missions_machineNone.Translate(), Palette.BrightRed);
        else
            Write(line, KrTextManager.GetTranslation(own.machineID), Palette.Text, KrMachineNeed.PlaceOf(own),
                own.machineExistence == KrMachineExistence.Stored ? Palette.Yellow : Palette.Lime);
    }

    private static void Write(Line line, string name, Color nameColor, string place, Color placeColor)
    {
        line.Name.Content = name;
        line.Name.Color = nameColor;
        line.Place.Content = place;
        line.Place.Color = placeColor;
    }
}
