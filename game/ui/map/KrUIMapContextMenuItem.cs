/*
 * Wraps one button so that it can serve for changing menu entries. Build makes the button and
 * connects its click once; SetupItem then fills and shows it, and DisableItem hides it until it is
 * filled again.
 */
namespace Kr.UI;

/// <summary>A button of the map's menu.</summary>
public sealed class KrUIMapContextMenuItem : KrBehaviour
{
    public sealed record ButtonContent(string LabelText, KrSprite Icon, bool Enabled, Action ClickHandler);

    public KrUIButton button = null!;
    public UiRect rTrans = null!;

    private Action? clickHandler;

    public KrUIText Label => button.textLabel!;

    internal static KrUIMapContextMenuItem Build(UiRect body)
    {
        Kit kit = Kit.In(body.Object);
        KrUIButton button = kit.Button<KrUIButton>(new(0, 0, body.Width, Kit.ButtonHeight), "Entry", icon: "x50_Icons_Map");
        button.UiRect.Pin(new(0, 1), new(0, 1), Vector2.Zero, new(body.Width, Kit.ButtonHeight));
        return button.Object.Add<KrUIMapContextMenuItem>(item =>
        {
            item.button = button;
            item.rTrans = button.UiRect;
            // The handler is looked up at the moment of the click, so SetupItem can replace it
            // without subscribing again, and a null handler does nothing.
            button.onClick += () => item.clickHandler?.Invoke();
        });
    }

    /// <summary>A disabled entry is seen but can't be chosen.</summary>
    internal void SetupItem(ButtonContent content, Rank rank)
    {
        button.SetSpriteIcon(content.Icon);
        Label.Content = content.LabelText;
        // The button must carry a ControlLook; without one this line throws.
        button.Get<ControlLook>()!.SetRank(rank);
        clickHandler = content.ClickHandler;
        Object.SetActive(true);
        button.SetEnabled(content.Enabled);
    }

    public void DisableItem()
    {
        // Dropping the handler also lets go of whatever it has captured.
        clickHandler = null;
        Object.SetActive(false);
    }
}
