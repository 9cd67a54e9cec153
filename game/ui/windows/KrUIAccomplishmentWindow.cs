namespace Kr.UI;

/// <summary>A banner that celebrates something and goes by itself.</summary>
public sealed partial class KrUIAccomplishmentWindow : KrUIWindow<KrUIAccomplishmentWindow.KrUIAccomplishmentWindowData>
{
    internal override void Build()
    {
        AddContent();
        FadeContent(Motion.Window);
    }

    protected override void OpenWindow(KrUIAccomplishmentWindowData data)
    {
        actionOnDeactivate = data.finishedCallback;
        Close(requeue: false);
    }

    protected override void CloseWindow() => DeactivateWindow();
}
