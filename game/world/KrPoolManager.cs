using System.Collections;

namespace Kr;

/// <summary>Shows and hides things of the world that change while it is played.</summary>
public partial class KrPoolManager : KrManager<KrPoolManager>
{
    /// <summary>The buildings by which home bases can be extended. The world places them, hidden.</summary>
    public readonly Dictionary<KrEVOStage, SceneObject> workshops = [], gasstations = [];

    public override IEnumerator Init()
    {
        yield return null;
    }

    public void UpdateVisualsWorkshop(KrEVOStage stage, bool show) => Show(workshops, stage, show);

    public void UpdateVisualsGasstation(KrEVOStage stage, bool show) => Show(gasstations, stage, show);

    private static void Show(Dictionary<KrEVOStage, SceneObject> buildings, KrEVOStage stage, bool show)
    {
        if (buildings.TryGetValue(stage, out SceneObject? building) && building) building.SetActive(show);
    }
}
