/*
 * Lays out a fixed number of rows once and refills them whenever Show is called with the needs of
 * a mission. Show pairs each need with the company's own machine or one for sale, drops duplicates
 * and hands each pair to Fill, which chooses icon, words and colours. Write then shares the width
 * of the row between name and place. Rows without content are only switched off, so that a later
 * call can use them again.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.UI;

/// <summary>A line for each machine that a mission needs: which of the company's will do, and where it is.</summary>
internal sealed class NeededMachines
{
    private const float LineHeight = 34, IconSize = 28, Gap = 6, WidestPlace = 152;

    private readonly Line[] lines;

    private sealed record Line(Area Area, SceneObject Row, Image Icon, Text Name, Text Place);

    public NeededMachines(Kit kit, Area place, int most)
    {
        lines = new Line[most];
        // Each cut takes the next strip off the place, so the rows stack downwards; together they
        // take HeightOf(most).
        for (int i = 0; i < most; i++) lines[i] = Build(kit, place.CutTop(LineHeight));
    }

    public static float HeightOf(int lines) => lines * LineHeight;

    private static Line Build(Kit page, Area row)
    {
        Kit kit = page.Group(row, "Needed machine");
        Image icon = kit.Icon((Sprite?)null, row.X + IconSize / 2, row.MiddleY, IconSize, Palette.SoftText);
        Text place = kit.Label(row, "", Lettering.Small, Palette.SoftText, TextAlign.Right);
        Text name = kit.Label(row, "", Lettering.SmallStrong, Palette.Text);
        // The area starts at 0, 0 because Write lays out name and place within the row, not within
        // the page.
        return new(new(0, 0, row.Width, row.Height), kit.Parent, icon, name, place);
    }

    /// <summary>What the company lacks comes first. One machine may do several jobs.</summary>
    public void Show(IEnumerable<KrMachineNeed> needs)
    {
        (KrMachineNeed Need, KrMachine.MachineData? Machine)[] shown =
            [.. needs.Select(static need => (Need: need, Machine: need.Own ?? need.FindForSale()))
                .DistinctBy(static line => line.Machine?.machineID.ToString() ?? line.Need.Name)
                .OrderBy(static line => line.Need.Own is not null)];
        // With too many machines, the last row tells how many are left out: 7 machines on 5 rows
        // fill 4, and the fifth row counts 3.
        bool hasMore = shown.Length > lines.Length;
        int full = hasMore ? lines.Length - 1 : shown.Length;
        for (int i = 0; i < lines.Length; i++)
        {
            lines[i].Row.SetActive(i < full || hasMore);
            if (i < full) Fill(lines[i], shown[i].Need, shown[i].Machine);
        }
        if (!hasMore) return;
        Line last = lines[^1];
        Write(last, "x40_Icons_MoreFunctions", KrText.missions_moreMachines.Translate(shown.Length - full), Palette.SoftText);
    }

    /// <summary>What the company has none for is crossed out. The dealer's machine for it stands there with its price.</summary>
    private static void Fill(Line line, KrMachineNeed need, KrMachine.MachineData? offer)
    {
        if (need.Own is not { } own)
        {
            Write(line, "x50_Icons_Fail", offer is null ? need.Name : KrTextManager.GetTranslation(offer.machineID), Palette.BrightRed,
                offer is null ? "" : MoneyText.Plain(KrEconomyManager.Instance.GetMachineOffer(offer.machineID)));
            // Write colours only name and icon. The place needs its colour here, or a row used
            // again would keep that of the machine before.
            line.Place.Color = Palette.Yellow;
            return;
        }
        string icon = KrUIMachineFunctionsItem.IconOf(need.Job).ToString();
        // The last text stands in for a place that is too long. A lent machine keeps its place
        // even then, only in less width.
        Write(line, icon, KrTextManager.GetTranslation(own.machineID), Palette.Text, need.Place,
            need.IsLent ? need.Place : KrText.fleet_atWork.Translate());
        line.Place.Color = own.machineExistence == KrMachineExistence.Stored ? Palette.Yellow : Palette.Lime;
    }

    /// <summary>The name has all the room that the place leaves. A place whose name is too long for that isn't named.</summary>
    private static void Write(Line line, string icon, string name, Color color, string place = "", string? shorter = null)
    {
        line.Name.Content = name;
        line.Place.Content = place;
        Area left = line.Area;
        left.CutLeft(IconSize, Gap);
        // With 366 left beside the icon and a name 200 wide, a place of up to 160 fits.
        bool isTooLong = place.Length > 0 && line.Place.PreferredWidth > left.Width - Gap - line.Name.PreferredWidth;
        if (isTooLong) line.Place.Content = shorter ?? place;
        float widest = isTooLong ? WidestPlace : float.MaxValue;
        // The width is measured again because the text may just have been replaced. An empty place
        // takes no width.
        line.Place.UiRect.Cover(left.CutRight(place.Length > 0 ? MathF.Min(line.Place.PreferredWidth, widest) : 0, Gap));
        line.Name.UiRect.Cover(left);
        line.Name.Color = color;
        line.Icon.Sprite = Icons.Find(icon);
        line.Icon.Color = color == Palette.Text ? Palette.SoftText : color;
    }
}
