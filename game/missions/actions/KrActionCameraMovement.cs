using System.Collections;
using System.Globalization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Sound;
using Kr.UI;

namespace Kr.Mission;

/// <summary>
/// A flight of the camera along one curve, while it looks at a point that goes along another. Where flights follow each other, the player's
/// own view is not seen between them.
/// </summary>
public sealed class KrActionCameraMovement : KrMissionAction, IFilm
{
    private const int SamplesOfSpline = 50;

    /// <summary>The points of both curves are places in the world.</summary>
    public bool useWorldSpace;

    /// <summary>Seconds of the flight, and of rest before and after it.</summary>
    public float animationTime = 5;
    [Unused] public float preWaitTime;
    public float postWaitTime;
    public KrSpline? cameraSpline;
    public KrSpline? cameraTargetSpline;
    public KrCameraMovementSmoothType sType = KrCameraMovementSmoothType.Linear;

    /// <summary>The curve is flown from its end to its start.</summary>
    [Unused] public bool inverseCameraSpline;
    [Unused] public bool inverseCameraTargetSpline;
    public bool isEnabled = true;

    /// <summary>Degrees.</summary>
    public float fov = 60;

    private float timeCounter, timeCounterPreWait, timeCounterPostWait;
    private bool camMovementActive, hasAnnouncedNext, isDue;

    public float TotalAnimationTime => animationTime + preWaitTime + postWaitTime;

    public override string InfoText => TotalAnimationTime.ToString(CultureInfo.InvariantCulture);

    public override bool ExecuteOnSkipOverride => false;

    public override bool ExecuteOnFulfilledOnInitBehaviourOverride => true;

    private bool HasFollowingCamera =>
        ParentCondition && (NextIn(ParentCondition.initActions) ?? NextIn(ParentCondition.fullfillActions) ?? false);

    private bool CanFly => isEnabled && cameraSpline && cameraTargetSpline;

    public override void InitAction()
    {
        foreach (KrSpline? spline in (ReadOnlySpan<KrSpline?>)[cameraSpline, cameraTargetSpline])
        {
            if (!spline) continue;
            if (useWorldSpace) spline.Transform.SetPose(Vector3.Zero, Quaternion.Identity);
            spline.Parametrize(SamplesOfSpline);
        }
    }

    public override IEnumerator DoAction()
    {
        if (!CanFly) yield break;
        KrSoundManager.Instance.ReportPlayerAction();
        isDue = true;
        if (BeginsElsewhere) yield return ComeThere();
        else TakeCamera();
        if (!isDue) yield break; // the mission has ended meanwhile
        KrFilmClock.Begin();
        SetDoubleTap(KrAdministration.DevelopmentBuild);
        while (timeCounterPreWait < preWaitTime)
        {
            timeCounterPreWait += Clock.Delta;
            yield return null;
        }
        while (timeCounter < animationTime)
        {
            timeCounter += Clock.Delta;
            yield return Wait.EndOfFrame;
        }
        while (timeCounterPostWait < postWaitTime)
        {
            timeCounterPostWait += Clock.Delta;
            yield return null;
        }
        SetDoubleTap(false);
        GiveBack(HasFollowingCamera);
    }

    private bool BeginsElsewhere => KrCameraManager.Instance.cameraPivot is { } pivot && KrUtil.Distance2d(pivot.Position,
        GetCameraPosition(inverseCameraSpline ? 1 : 0)) > KrMachineManager.SKIP_LOADING_SCREEN_DISTANCE;

    private void TakeCamera() => camMovementActive = KrCameraManager.Instance.SetCameraAction(
        CameraUpdateAction, hideUI: true, unscaledDeltaTime: false, isCinematic: true);

    /// <summary>Far from the player there is bare earth at first. Houses and trees come behind the loading screen.</summary>
    private IEnumerator ComeThere()
    {
        bool isThere = false;
        if (KrPersistenceManager.Instance) KrPersistenceManager.Instance.Prepare(GetCameraPosition(inverseCameraSpline ? 1 : 0));
        KrUILoadingScreenController.OpenLoadingScreen(Go(), () => isThere = true, failedCallback: null, waitForTileLoading: true,
            KrUILoadingScreenController.ScreenType.Black, instantBlack: false);
        while (!isThere) yield return null;

        IEnumerator Go()
        {
            if (!isDue) yield break;
            TakeCamera();
            CameraUpdateAction(0); // the camera rests while the game loads, and the ground comes where it is
            yield return null;
        }
    }

    /// <summary>Moves the camera, each frame while it flies and rests.</summary>
    public void CameraUpdateAction(float delta)
    {
        float share = KrCameraManager.GetSplineValue(sType, timeCounter, animationTime);
        Vector3 position = GetCameraPosition(inverseCameraSpline ? 1 - share : share);
        Vector3 target = GetCameraTargetPosition(inverseCameraTargetSpline ? 1 - share : share);
        KrCameraManager.Instance.SetCameraPivotWorldSpace(position, Turn.Look(target - position));
        if (KrCameraManager.CurrentCamera is { } camera) camera.FieldOfView = fov;
    }

    public Vector3 GetCameraPosition(float value) => PointOn(cameraSpline!, value);

    public Vector3 GetCameraTargetPosition(float value) => PointOn(cameraTargetSpline!, value);

    void IFilm.Skip() => SkipCameraMovement();

    /// <summary>Ends the flight at once.</summary>
    public void SkipCameraMovement()
    {
        timeCounter = animationTime;
        timeCounterPreWait = preWaitTime;
        timeCounterPostWait = postWaitTime;
        GiveBack(HasFollowingCamera);
    }

    public override void OnConditionFulfill(KrMissionOperation operation) => GiveBack(waitForNext: false);

    public override void OnConditionEnd(KrMissionOperation operation) => GiveBack(waitForNext: false);

    public override IEnumerator OnSubmissionEnd(KrMissionOperation operation)
    {
        GiveBack(waitForNext: false);
        yield break;
    }

    public override void OnMissionEnd(KrMissionOperation operation) => GiveBack(waitForNext: false);

    public override void OnResetAction()
    {
        timeCounter = 0;
        timeCounterPreWait = 0;
        timeCounterPostWait = 0;
    }

    protected override void OnDestroy()
    {
        GiveBack(waitForNext: false);
        base.OnDestroy();
    }

    private static Vector3 PointOn(KrSpline spline, float value) => spline.GetPoint(Math.Clamp(value, 0, 1) * spline.Length);

    /// <summary>Whether the action behind this one is a flight, too. Nothing when this one isn't in the list.</summary>
    private bool? NextIn(List<KrMissionAction> actions)
    {
        int index = actions.IndexOf(this);
        return index < 0 ? null : index + 1 < actions.Count && actions[index + 1] is KrActionCameraMovement { CanFly: true };
    }

    /// <summary>Only once, and only what this flight has taken: somebody else may have the camera by now.</summary>
    private void GiveBack(bool waitForNext)
    {
        isDue = false;
        if (!KrCameraManager.Instance) return;
        bool waitsInVain = hasAnnouncedNext && !waitForNext && KrCameraManager.Instance.AwaitsAction; // the next flight was skipped
        if (!camMovementActive && !waitsInVain) return;
        camMovementActive = false;
        hasAnnouncedNext = waitForNext;
        SetDoubleTap(false);
        KrCameraManager.Instance.ResetCameraAction(waitForNext);
    }

    /// <summary>The makers of the game don't have to watch each flight again.</summary>
    private void SetDoubleTap(bool isWatched)
    {
        if (!KrInputManager.Instance || KrInputManager.Instance.doubleTapGesture is not { } gesture) return;
        gesture.Tapped -= OnDoubleTap;
        if (isWatched) gesture.Tapped += OnDoubleTap;
    }

    private void OnDoubleTap(Vector2 position) => SkipCameraMovement();
}
