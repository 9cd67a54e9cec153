using Kr.Localization;
using Kr.Roads;
using Kr.UI;

namespace Kr.MachineSystem;

// Tells the player why nothing happens.
public partial class KrRoadPaveComponent
{
    /// <summary>Seconds of driving without success before the player is told, and until it is told again.</summary>
    private const float Patience = 1.5f, Silence = 20;

    private const int RefusalMessageID = 679;

    /// <summary>km/h. A machine that stands does not expect anything to happen.</summary>
    private const float SlowestWork = 0.5f;

    private float idleTime;
    private double nextRefusal;

    private void WatchSuccess(bool hasChanged)
    {
        if (hasChanged) idleTime = 0;
        else if (machine.AbsCurrentSpeed > SlowestWork) idleTime += Clock.Delta;
        else return;
        if (idleTime < Patience || Clock.Now < nextRefusal || !PavingActive || FindRefusal() is not { } reason) return;
        nextRefusal = Clock.Now + Silence;
        KrUIWindowController.ShowMessageWindow(reason, 3, RefusalMessageID);
    }

    /// <summary>Whoever has switched on early is on his way to the road.</summary>
    private bool IsRoadAhead
    {
        get
        {
            const float Step = 1, Farthest = 20, Above = 2, Reach = 5;
            Vector3 ahead = machine.MainTransform!.Forward * (machine.IsInReverse ? -Step : Step);
            Vector3 place = Transform.Position + new Vector3(0, Above, 0);
            for (float way = 0; way < Farthest; way += Step)
            {
                place += ahead;
                if (raycast.Fire<KrRoadParent>(place, -Vector3.UnitY, Reach, layerMask, TriggerQuery.Ignore)) return true;
            }
            return false;
        }
    }

    private KrText? FindRefusal()
    {
        if (!roadParent) return IsRoadAhead ? null : KrText.roadworks_noRoad;
        foreach (int vertex in resultList)
        {
            KrRoadVertexState state = roadParent.VertexState[vertex];
            if (state == currentMode || KrRoadParent.ValidStateSwitch(state, currentMode)) return null;
        }
        if (resultList.Count == 0) return null;
        return currentMode == KrRoadVertexState.Paved ? KrText.roadworks_millFirst : KrText.roadworks_paveFirst;
    }
}
