namespace Kr.UI;

/// <summary>A row of gamepad keys with what they do. Seen only while the gamepad is used.</summary>
public sealed class Legend : UiComponent
{
    private SceneObject? row;

    public void Set(params ReadOnlySpan<(string Key, string Text)> entries)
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
        foreach (var (key, text) in entries) Kit.LegendEntry(row, key, text);
    }
}
