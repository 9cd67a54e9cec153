using Kr.Localization;

namespace Kr.UI;

/// <summary>A control whose value keys and gamepad change by a push to the side. A does nothing there.</summary>
internal interface ISteppedControl
{
    bool IsStepped => true;
}

/// <summary>A row of gamepad keys with what they do. Seen only while the gamepad is used.</summary>
public sealed class Legend : UiComponent, IFrameHook
{
    private (string Key, string Text)[] entries = [];
    private SceneObject? row;
    private bool isStepping;

    public void Set(params ReadOnlySpan<(string Key, string Text)> entries)
    {
        this.entries = entries.ToArray();
        Show();
    }

    /// <summary>What A does depends on the control that is selected.</summary>
    public void OnFrame()
    {
        bool isStepped = EventSystem.Current is { } system && system.Selected is { } selected
            && selected.Get<Selectable>() is ISteppedControl { IsStepped: true };
        if (isStepped == isStepping) return;
        isStepping = isStepped;
        Show();
    }

    private void Show()
    {
        if (row == null)
        {
            HorizontalLayout layout = Object.AddChild<HorizontalLayout>("Keys");
            layout.UiRect.Stretch();
            layout.Spacing = 40;
            layout.Alignment = new(1, 0.5f);
            row = layout.Object;
            Object.GetOrAdd<PadOnly>().Add(row);
        }
        row.Transform.DestroyChildren(immediate: true);
        foreach (var (key, text) in entries)
        {
            if (isStepping && key == "A") Kit.LegendEntry(row, "L", KrText.settings_change.Translate());
            else Kit.LegendEntry(row, key, text);
        }
    }
}
