using Kr.Localization;

namespace Kr.UI;

/// <summary>Tells at the lower edge what the gamepad's buttons do.</summary>
public partial class KrUILegend : KrUIRootElement
{
    public static KrUILegend Create() => NewCanvas("Legend", KrUILayer.Legend).Add<KrUILegend>();

    public void EnableLegend(bool useDarkSkin) { }

    public void DisableLegend() { }

    public void ClearLegend() { }

    public void AddEntry(KrMenuControllerButtons button, KrText text) { }
}
