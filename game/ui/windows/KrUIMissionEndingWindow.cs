namespace Kr.UI;

/// <summary>The result sheet of a mission: what each step has brought, and the bonus for the player's skills.</summary>
public sealed partial class KrUIMissionEndingWindow : KrUIWindow<KrUIMissionEndingWindow.KrUIMissionEndingWindowData>
{
    internal override void Build()
    {
        AddContent();
        FadeContent(Motion.Window);
    }

    protected override void OpenWindow(KrUIMissionEndingWindowData data)
    {
        actionOnDeactivate = data.callback;
        Close(requeue: false);
    }

    protected override void CloseWindow() => DeactivateWindow();
}
