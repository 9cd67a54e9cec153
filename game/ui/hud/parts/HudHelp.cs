using Kr.Localization;

namespace Kr.UI;

/// <summary>At the left edge: what mouse, keys or gamepad do besides the controls on the screen, and the button that hides both.</summary>
public sealed class HudHelp : UiComponent
{
    private const float LeastShare = 0.78f;

    /// <summary>What is left of the list while a goal hangs behind it: whoever needs it then can still read it.</summary>
    private const float StillRead = 0.65f;

    private KrUIText switchLabel = null!;
    private KeyCode key;
    private bool isShown, isAllHidden, isAtWheel;

    /// <summary>Lines that come and go with what the machine can do at its place.</summary>
    public SceneObject Lines { get; private set; } = null!;

    public KrUIHUDControlsDisplay Controls { get; private set; } = null!;

    /// <summary>Hides the controls and brings them back.</summary>
    public KrUIButton Switch { get; private set; } = null!;

    internal SeenThrough Glass { get; private set; } = null!;

    public event Action? Resized;

    public static HudHelp Build(SceneObject hud, KeyCode key)
    {
        VerticalLayout column = hud.AddChild<VerticalLayout>("Help");
        column.Transform.SetAsFirst(); // the names of the sticks are written over it
        column.Spacing = 6;
        column.ControlsWidth = true;
        column.UiRect.Pin(new(0, 1), new(0, 1), Vector2.Zero, new(500, 0));
        column.Object.Add<FitToContent>(f =>
        {
            f.Width = true;
            f.Height = true;
        });
        return column.Object.Add<HudHelp>(help =>
        {
            help.key = key;
            help.Glass = column.Object.Add<SeenThrough>(static glass => glass.Faint = StillRead);
            help.Build();
        });
    }

    private void Build()
    {
        VerticalLayout lines = Object.AddChild<VerticalLayout>("Lines");
        lines.Spacing = 6;
        lines.ControlsWidth = true;
        Lines = lines.Object;
        Controls = KrUIHUDControlsDisplay.Build(Object);
        HorizontalLayout row = KrUIHUDHelpTemplate.Row(Object, "Switch");
        row.Object.Get<Image>()!.IsPointerTarget = true;
        KeyCap.InRow(row.Object, key, "xbox_btn_stick_left");
        switchLabel = KrUIHUDHelpTemplate.Line(row.Object, "");
        Switch = row.Object.Add<KrUIButton>(b => b.Navigation = Navigation.None);
        Show(true);
    }

    /// <summary>The player looks out of the cab, where nothing but the work needs telling.</summary>
    internal bool IsAtWheel
    {
        set
        {
            isAtWheel = value;
            Show(isShown, isAllHidden);
        }
    }

    /// <param name="isAllHidden">The panels are gone, too.</param>
    public void Show(bool shown, bool isAllHidden = false)
    {
        isShown = shown;
        this.isAllHidden = isAllHidden;
        Controls.Object.SetActive(shown && !isAtWheel);
        switchLabel.SetLocaKey(shown ? KrText.hud_PadHelp : isAllHidden ? KrText.hud_ShowAll : KrText.hud_ShowControls);
    }

    /// <summary>Makes the column as small as its place, or takes it away when nobody could read it.</summary>
    public void Fit(float height, float usualScale)
    {
        float share = MathF.Min(1, height / MathF.Max(1, UiRect.Size.Y * usualScale));
        UiRect.LocalScale = new(share < LeastShare ? 0 : share * usualScale);
    }

    protected override void OnResized() => Resized?.Invoke();
}
