using Kr.Localization;

namespace Kr.UI;

/// <summary>Names the thing that is chosen in the construction sight, in the middle of the screen.</summary>
public partial class KrUIConstructionSightObjectLabel : KrUIRootElement
{
    public KrUIText label = null!;
    public CanvasGroup cGroup = null!;

    public static KrUIConstructionSightObjectLabel Create()
    {
        SceneObject canvas = NewCanvas("Construction sight", KrUILayer.Hud);
        Kit kit = Kit.On(canvas);
        Area place = Kit.Frame.Center(900, 72) with { Y = 250 };
        return canvas.Add<KrUIConstructionSightObjectLabel>(l =>
        {
            l.label = kit.Label<KrUIText>(place, "", Lettering.Heading, Palette.Text, TextAlign.Center);
            l.label.Object.Add<Shadow>(s =>
            {
                s.Offset = Vector2.Zero;
                s.Blur = 4;
                s.Color = Color.Black;
            });
            l.cGroup = canvas.Add<CanvasGroup>();
            l.cGroup.Alpha = 0;
            l.cGroup.BlocksPointer = false;
        });
    }

    [Unused] public void ShowLabel(Vector3 position, KrText text) => ShowLabel(position, text.Translate());

    public void ShowLabel(Vector3 position, string text)
    {
        label.Content = text;
        TurnOn(clearLabel: false);
    }

    public void TurnOn(bool clearLabel)
    {
        if (clearLabel) label.Content = "";
        cGroup.Alpha = 1;
    }

    public void TurnOff() => cGroup.Alpha = 0;
}
