using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>How high the player holds the machine's blade, with a mark for the ground, and how much earth lies before it.</summary>
public sealed class HudBlade : Component
{
    /// <summary>Metres from the left end of the scale to the ground, and to its right end.</summary>
    private const float Deepest = 0.25f, Range = 1;

    /// <summary>Centimetres that are told apart, and within which the edge lies on the ground.</summary>
    private const int Step = 5;

    /// <summary>Parts of a cubic metre that are told apart.</summary>
    private const int PartsOfLoad = 2;

    /// <summary>The share from which on a blade counts as full: what comes before it then runs off at its ends.</summary>
    private const float Full = 0.9f;

    private KrFlattenComponent? blade;
    private KrUIText height = null!, load = null!;
    private Image scale = null!, fill = null!;

    /// <summary>In centimetres, and in parts of a cubic metre.</summary>
    private int shownHeight, shownLoad;

    /// <summary>Takes the place of the row that tells the load: machines with a blade carry none.</summary>
    internal static HudBlade Build(SceneObject loadRow)
    {
        const float RowHeight = 43; // both together are hardly higher than the load of other machines
        Kit kit = Kit.Row(loadRow.Parent!, loadRow.UiRect.Size.X, 2 * RowHeight, "Blade");
        kit.Parent.Transform.SiblingIndex = loadRow.Transform.SiblingIndex;
        Area rows = kit.Area, upper = rows.CutTop(RowHeight);
        (KrUIText height, Image scale) = AddGauge(kit, upper, "x40_Icons_Blade", KrText.hud_Blade, Palette.Text);
        (KrUIText load, Image fill) = AddGauge(kit, rows, "x50_Icons_FillMachine", KrText.hud_Load, Palette.Lime);
        Area bar = BarOf(upper);
        kit.Plate(new(bar.X + bar.Width * Deepest / Range - 2, bar.Y - 3, 4, bar.Height + 6), Palette.Text, 2, "Ground")
            .IsPointerTarget = false;
        kit.Parent.SetActive(false);
        return kit.Parent.Add<HudBlade>(b =>
        {
            b.height = height;
            b.scale = scale;
            b.load = load;
            b.fill = fill;
        });
    }

    private static (KrUIText Value, Image Bar) AddGauge(Kit kit, Area row, string icon, KrText name, Color color)
    {
        kit.Plate(row.Inset(24, 0) with { Height = 2 }, Palette.Control, 0, "Line").IsPointerTarget = false;
        kit.Icon(icon, 48, row.MiddleY + 1, 36, Palette.Text);
        Area bar = BarOf(row), text = bar with { Y = row.Y, Height = 36 };
        kit.Label(text with { Width = 120 }, name, Lettering.Small, Palette.SoftText);
        KrUIText value = kit.Label<KrUIText>(text, "", Lettering.SmallStrong, Palette.Text, TextAlign.Right);
        return (value, HudParts.Fill(kit, bar, color));
    }

    private static Area BarOf(Area row) => new(92, row.Bottom - 11, row.Width - 116, 8);

    public void Show(KrMachine machine)
    {
        blade = KrFlattenComponent.Of(machine);
        shownHeight = shownLoad = int.MinValue;
        Object.SetActive(blade);
        Refresh();
    }

    /// <summary>Called several times a second.</summary>
    public void Refresh()
    {
        if (!blade) return;
        ShowHeight((int)MathF.Round(blade.Height * 100 / Step) * Step);
        ShowLoad((int)MathF.Round(blade.Load * blade.MostLoad * PartsOfLoad));
    }

    private void ShowHeight(int now)
    {
        if (now == shownHeight) return;
        shownHeight = now;
        height.Content = now == 0 ? KrText.hud_BladeOnGround.Translate()
            : (now > 0 ? KrText.hud_BladeAbove : KrText.hud_BladeBelow).Translate(Math.Abs(now).ToString(KrTextManager.currentLanguage));
        height.Color = scale.Color = now < 0 ? Palette.Yellow : Palette.Text;
        scale.FillAmount = Math.Clamp((now / 100f + Deepest) / Range, 0, 1);
    }

    private void ShowLoad(int now)
    {
        if (now == shownLoad) return;
        shownLoad = now;
        int most = (int)MathF.Round(blade!.MostLoad * PartsOfLoad);
        load.Content = KrText.hud_LoadAmount.Translate(InCubicMetres(now), InCubicMetres(most));
        fill.FillAmount = Math.Clamp((float)now / most, 0, 1);
        load.Color = fill.FillAmount < Full ? Palette.Text : Palette.Yellow;
    }

    private static string InCubicMetres(int parts) => ((float)parts / PartsOfLoad).ToString("0.#", KrTextManager.currentLanguage);
}
