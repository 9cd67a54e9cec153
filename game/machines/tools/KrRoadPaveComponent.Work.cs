using System.Collections;
using Kr.Localization;
using Kr.Roads;
using Kr.Sound;

namespace Kr.MachineSystem;

// The work itself, frame by frame.
public partial class KrRoadPaveComponent
{
    /// <summary>Metres below its marks in which the machine feels the road.</summary>
    private const float MarkerReach = 1;

    /// <summary>Degrees per second.</summary>
    private const float AugerSpeed = 150;

    /// <summary>Layers of the road sections.</summary>
    public int layerMask = KrLayerManager.Mask(KrLayer.PavingGround);

    /// <summary>The corners of what is worked, in this part's space and in their order.</summary>
    public Vector3[] paveMarker = [];

    /// <summary>1 works between the marks, 0 only at the part's own origin. More reaches a little beyond them.</summary>
    public float pavingWidth = 1;

    /// <summary>The sides of the hopper, which close while it empties: their state by how full it is.</summary>
    public KrMovementComponent[] hoppers = [];
    public Curve fillstateToHopperStateCurve = Curve.Linear(0, 0, 1, 1);

    public Particles? dustParticles;

    /// <summary>Dust only rises while something changes.</summary>
    public bool dustOnlyWhenPaving;

    /// <summary>Spreads the asphalt in front of the screed.</summary>
    public Transform? helixDrill;

    private readonly KrRaycast raycast = new();
    private readonly List<int> resultList = new(100);
    private Vector2[] targetPolygon = [];
    private bool[] raycastHits = [];
    private KrRoadParent? roadParent;
    private float dustTimer, beltTimer;

    /// <summary>Which of the marks lie over a road.</summary>
    [Unused] public bool[] RaycastHits => raycastHits;

    private void UpdatePaving()
    {
        if (hasFillState) MoveHoppers(fillstateProvider!.FillState);
        soundTargetState = 0;
        soundData.soundVelocity = 0;
        if (PavingActive && !allowReverseWorking && machine.IsInReverse) PauseWhileBackwards();
        else if (GoesOnAhead && machine.CurrentSpeed > SlowestWork && IsRoadAhead) TogglePaving(skipAutoInput: false);
        if (PavingActive) Work();
        else dustTimer -= Clock.Delta;
        ShowDust(dustTimer > 0);
        RunBelt();
    }

    private void PauseWhileBackwards()
    {
        TogglePaving(skipAutoInput: false, KrText.noRoadworksWhileBackwards);
        GoesOnAhead = true;
    }

    private void MoveHoppers(float fill)
    {
        float wanted = fill > fillStateThreshold ? Math.Clamp(fillstateToHopperStateCurve.Evaluate(fill), 0, 1) : 0;
        foreach (KrMovementComponent side in hoppers) side.MoveToState(wanted);
    }

    private void Work()
    {
        if (IsOutOfAsphalt)
        {
            TogglePaving(false);
            return;
        }
        soundTargetState = 1;
        if (helixDrill is { } auger) auger.LocalRotation *= Turn.Euler(Clock.Delta * AugerSpeed, 0, 0);
        FindRoad();
        bool hasChanged = roadParent && WorkRoad(roadParent);
        if (hasChanged) soundData.soundVelocity = 1;
        if (hasChanged || !dustOnlyWhenPaving)
        {
            dustTimer = DustTail;
            if (KrSoundManager.Instance) KrSoundManager.Instance.ReportPlayerAction();
        }
        else dustTimer -= Clock.Delta;
        WatchSuccess(hasChanged);
    }

    private void FindRoad()
    {
        roadParent = null;
        Vector3 middle = Transform.Position;
        for (int i = 0; i < paveMarker.Length; i++)
        {
            Vector3 mark = Vector3.Lerp(middle, Transform.ToWorldPoint(paveMarker[i]), pavingWidth);
            targetPolygon[i] = new(mark.X, mark.Z);
            raycastHits[i] = raycast.Fire<KrRoadParent>(mark, -Vector3.UnitY, MarkerReach, layerMask, TriggerQuery.Ignore);
            if (!roadParent && raycastHits[i] && raycast.component is KrRoadParent { IsInitialized: true } road && road) roadParent = road;
        }
    }

    /// <summary>Switches all vertices between the marks for which there is enough asphalt. True when one has changed.</summary>
    private bool WorkRoad(KrRoadParent road)
    {
        resultList.Clear();
        road.KDTree.findNearestInPolygon(targetPolygon, resultList);
        float weight = road.VertexWeight;
        float before = hasFillState ? fillstateProvider!.FillState : 0;
        float fill = before;
        bool hasChanged = false;
        foreach (int vertex in resultList)
        {
            if (hasFillState && fill < weight)
            {
                if (autoRefill) fill = 1;
                continue;
            }
            if (!road.SetPosition(vertex, currentMode)) continue;
            hasChanged = true;
            if (hasFillState) fill -= weight;
            if (currentMode == KrRoadVertexState.Sand) Collect(weight);
        }
        if (fill != before) fillstateProvider!.FillState = fill;
        return hasChanged;
    }

    private void ShowDust(bool show)
    {
        if (!dustParticles || dustParticles.IsPlaying == show) return;
        dustParticles.Emits = show;
        if (show) dustParticles.Play();
        else dustParticles.Stop();
    }

    /// <summary>The belt runs while there is something to carry, and a little longer.</summary>
    private void RunBelt()
    {
        beltTimer = fillAmount > 0 ? BeltTail : beltTimer - Clock.Delta;
        if (conveyorBelt) conveyorBelt.SetActive(beltTimer > 0, force: false);
        if (conveyorBeltFake) conveyorBeltFake.SetBeltActive(PavingActive || conveyorBelt && conveyorBelt.IsActive);
    }

    private void StopBeltAndDust()
    {
        dustTimer = 0;
        ShowDust(false);
        if (conveyorBelt) StartRoutine(HardStopConveyor());
    }

    private IEnumerator HardStopConveyor()
    {
        yield return Wait.Seconds(BeltStopDelay);
        // The driver has begun again. Whoever has left the machine meanwhile leaves it switched on, but nothing may fall off its belt.
        if (!conveyorBelt || PavingActive && IsStateActive) yield break;
        conveyorBelt.SetActive(false, force: true);
        fillAmount = 0;
    }
}
