using Kr.Localization;
using Kr.VisualFx;

namespace Kr.UI;

/// <summary>A text that stands in the world: a sign, or the label of a building.</summary>
public sealed partial class KrUIWorldText : KrUIText
{
    /// <summary>Raised whenever a text has been set, also by a change of the language.</summary>
    public event Action<KrUIWorldText>? textHasChanged;

    /// <summary>The light of the lamps round it falls on its board.</summary>
    public bool needsLightmap;

    private MeshRenderer? board;

    protected override void OnEnable()
    {
        base.OnEnable();
        ApplyLightMapValue();
        KrQualitySettings.onQualitySettingsChanged += OnQualitySettingsChanged;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        KrQualitySettings.onQualitySettingsChanged -= OnQualitySettingsChanged;
        if (board) board.Values = null;
    }

    private void OnQualitySettingsChanged(KrQualitySettings.KrGraphicSettings newSettings) => ApplyLightMapValue();

    public void ApplyLightMapValue()
    {
        if (!board) return;
        if (!needsLightmap) board.Values = null;
        else if (KrVisualFxSystem.Instance)
            KrVisualFxSystem.BindLightMap(board, board.Transform.Position.GetTilePosition(), isGlobal: false);
    }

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
