using Kr.Localization;

namespace Kr.UI;

/// <summary>A text that stands in the world: a sign, or the label of a building.</summary>
public sealed partial class KrUIWorldText : KrUIText
{
    /// <summary>Raised whenever a text has been set, also by a change of the language.</summary>
    public event Action<KrUIWorldText>? textHasChanged;

    public override string Content
    {
        get => base.Content;
        set
        {
            base.Content = value;
            textHasChanged?.Invoke(this);
        }
    }
}
