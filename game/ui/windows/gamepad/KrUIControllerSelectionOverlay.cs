/*
 * Dims the screen with a stretched shade and pauses the game while it is open. OpenWindow and
 * CloseWindow both go through Show, which keeps flag, content and pause in step.
 */
namespace Kr.UI;

/// <summary>Covers the screen and stops the game while a player chooses something with the gamepad.</summary>
[Unused]
public sealed class KrUIControllerSelectionOverlay : KrUIWindow
{
    private bool isOpen;

    public override bool IsOpen => isOpen;

    internal override void Build()
    {
        Image shade = AddContent().AddChild<Image>("Shade");
        shade.UiRect.Stretch();
        shade.Color = Palette.Dimmed;
    }

    public override void InitWindow() => groupContent.SetActive(false);

    public void OpenWindow() => Show(true);

    public void CloseWindow()
    {
        // Clears the selection first, so nothing in the hidden content stays selected.
        if (EventSystem.Current) EventSystem.Current.Select(null);
        Show(false);
    }

    private void Show(bool on)
    {
        isOpen = on;
        groupContent.SetActive(on);
        KrAdministration.SetGamePaused(on);
    }
}
