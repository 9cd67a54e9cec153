namespace Kr.Shading;

/// <summary>Switches something in all shaders, and only where that changes anything.</summary>
public sealed class ShaderKeywordToggle(string keyword)
{
    private bool enabled = ShaderGlobals.IsEnabled(keyword);

    [Unused] public string ShaderKeyword => keyword;

    [Unused] public void Enable() => Set(true);

    public void Disable() => Set(false);

    public void Set(bool on)
    {
        if (enabled == on) return;
        ShaderGlobals.Enable(keyword, enabled = on);
    }
}
