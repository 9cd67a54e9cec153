using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>How high the player holds the machine's blade: in words, and on a scale with a mark for the ground.</summary>
public sealed class HudBlade : Component
{
    /// <summary>Metres from the left end of the scale to the ground, and to its right end.</summary>
    private const float Deepest = 0.25f, Range = 1;

    /// <summary>Centimetres that are told apart, and within which the edge lies on the ground.</summary>
    private const int Step = 5;

    private KrFlattenComponent? blade;
    private KrUIText height = null!;
    private Image scale = null!;

    /// <summary>In centimetres.</summary>
    private int shown = int.MinValue;

    /// <summary>Takes the place of the row that tells the load: machines with a blade carry none.</summary>
    internal static HudBlade Build(SceneObject loadRow)
    {
        Vector2 size = loadRow.UiRect.Size;
        Kit kit = Kit.Row(loadRow.Parent!, size.X, size.Y, "Blade");
        kit.Parent.Transform.SiblingIndex = loadRow.Transform.SiblingIndex;
        kit.Plate(new(24, 0, size.X - 48, 2), Palette.Control, 0, "Line").IsPointerTarget = false;
        kit.Icon("x40_Icons_Blade", 48, size.Y / 2 + 2, 48, Palette.Text);
        var text = new Area(92, 8, size.X - 116, 36);
        kit.Label(text with { Width = 120 }, KrText.hud_Blade, Lettering.Small, Palette.SoftText);
        KrUIText height = kit.Label<KrUIText>(text, "", Lettering.SmallStrong, Palette.Text, TextAlign.Right);
        var bar = new Area(text.X, size.Y - 24, text.Width, 12);
        Image scale = HudParts.Fill(kit, bar, Palette.Text);
        kit.Plate(new(bar.X + bar.Width * Deepest / Range - 2, bar.Y - 5, 4, bar.Height + 10), Palette.Text, 2, "Ground")
            .IsPointerTarget = false;
        kit.Parent.SetActive(false);
        return kit.Parent.Add<HudBlade>(b =>
        {
            b.height = height;
            b.scale = scale;
        });
    }

    /// <summary>Blades that only help a bucket, or hold a small excavator, have no height that matters.</summary>
    internal static KrFlattenComponent? Find(KrMachine machine) =>
        Array.Find(machine.machineComponents, static part => part is KrFlattenComponent { holdsLevel: true }) as KrFlattenComponent;

    public void Show(KrMachine machine)
    {
        blade = Find(machine);
        shown = int.MinValue;
        Object.SetActive(blade);
        Refresh();
    }

    /// <summary>Called several times a second.</summary>
    public void Refresh()
    {
        if (!blade) return;
        int now = (int)MathF.Round(blade.Height * 100 / Step) * Step;
        if (now == shown) return;
        shown = now;
        height.Content = now == 0 ? KrText.hud_BladeOnGround.Translate()
            : (now > 0 ? KrText.hud_BladeAbove : KrText.hud_BladeBelow).Translate(Math.Abs(now).ToString(KrTextManager.currentLanguage));
        height.Color = scale.Color = now < 0 ? Palette.Yellow : Palette.Text;
        scale.FillAmount = Math.Clamp((now / 100f + Deepest) / Range, 0, 1);
    }
}
