using Kr.Localization;
using Kr.UI;

namespace Kr;

/// <summary>A short film that shows a location: from one place, or in a flight along a curve.</summary>
public partial class KrCameraBehaviour : KrBehaviour, IFilm
{
    public enum Type { SplineAnimation = 0, HeroPosition = 1 }

    private const int SamplesOfSpline = 50;

    public Type behaviourType = Type.HeroPosition;

    /// <summary>Where the camera stands, and what it looks at, when it does not fly.</summary>
    public Vector3 heroPosition, heroLookAt;

    /// <summary>Seconds of the film itself, and of rest before and after a flight.</summary>
    public float animationTime = 5, preWaitTime = 2, postWaitTime = 2;
    public KrCameraMovementSmoothType sType = KrCameraMovementSmoothType.Linear;

    /// <summary>The way of the camera, and of the point at which it looks.</summary>
    public KrSpline? cameraSpline, cameraTargetSpline;

    /// <summary>The way is flown from its end to its start.</summary>
    [Unused] public bool inverseCameraSpline, inverseCameraTargetSpline;

    /// <summary>Name of the text that is shown meanwhile; empty for none.</summary>
    public string discoveryLocaKey = "";

    /// <summary>The text stands at the top of the screen, not at the bottom.</summary>
    public bool infoBoxTop;

    /// <summary>Degrees.</summary>
    public float fov = 60;

    private float timeCounter, timeCounterPreWait, timeCounterPostWait;
    private Action? callback;

    public float AnimationTimeOverall => animationTime + preWaitTime + postWaitTime;

    /// <summary>False when the camera is not free; then the callback is never called.</summary>
    public bool StartCamera(Action? doneCallback)
    {
        if (!(behaviourType == Type.HeroPosition ? StartHeroPosition() : StartFlight())) return false;
        if (discoveryLocaKey.Length > 0)
            KrUIWindowController.ShowOverlayWindow(() => KrTextManager.GetTranslation(discoveryLocaKey),
                infoBoxTop ? KrUIVerticalAlignment.Top : KrUIVerticalAlignment.Bottom);
        else KrUIWindowController.CloseOverlayWindow(); // a mission's hint says nothing about the film
        callback = doneCallback;
        return true;
    }

    void IFilm.Skip() => StopCamera();

    private bool StartHeroPosition() =>
        KrCameraManager.Instance.SetCameraAction(UpdateHeroPositionAction, hideUI: true, unscaledDeltaTime: true, isCinematic: false);

    private bool StartFlight()
    {
        if (!cameraSpline || !cameraTargetSpline) return false;
        cameraSpline.Parametrize(SamplesOfSpline);
        cameraTargetSpline.Parametrize(SamplesOfSpline);
        return KrCameraManager.Instance.SetCameraAction(UpdateSplineAnimationAction, hideUI: true, unscaledDeltaTime: true,
            isCinematic: true);
    }

    /// <summary>Ends the film, gives the camera back and tells whoever started it.</summary>
    public void StopCamera()
    {
        KrUIWindowController.CloseOverlayWindow();
        KrCameraManager.Instance.ResetCameraAction(waitForNextAction: false);
        Action? done = callback;
        Clear();
        done?.Invoke();
    }

    /// <summary>Back to the beginning, without touching the camera.</summary>
    public void Clear()
    {
        timeCounter = 0;
        timeCounterPreWait = 0;
        timeCounterPostWait = 0;
        callback = null;
    }

    /// <summary>Counts the time given, so that it also ends while the game is paused.</summary>
    public void UpdateHeroPositionAction(float deltaTime)
    {
        Look(heroPosition, heroLookAt);
        if (!Pass(ref timeCounter, animationTime, deltaTime)) StopCamera();
    }

    public void UpdateSplineAnimationAction(float deltaTime)
    {
        float progress = KrCameraManager.GetSplineValue(sType, timeCounter, animationTime);
        Look(GetCameraPosition(inverseCameraSpline ? 1 - progress : progress),
            GetCameraTargetPosition(inverseCameraTargetSpline ? 1 - progress : progress));
        Camera? camera = KrCameraManager.CurrentCamera;
        if (camera) camera.FieldOfView = fov;
        bool goesOn = Pass(ref timeCounterPreWait, preWaitTime, deltaTime) || Pass(ref timeCounter, animationTime, deltaTime)
            || Pass(ref timeCounterPostWait, postWaitTime, deltaTime);
        if (!goesOn) StopCamera();
    }

    /// <summary>False when the time is over already.</summary>
    private static bool Pass(ref float counter, float end, float deltaTime)
    {
        if (counter >= end) return false;
        counter += deltaTime;
        return true;
    }

    private static void Look(Vector3 from, Vector3 to) => KrCameraManager.Instance.SetCameraPivotWorldSpace(from, Turn.Look(to - from));

    /// <summary>A place on the way for a share of it, 0 to 1.</summary>
    public Vector3 GetCameraPosition(float value) => On(cameraSpline!, value);

    public Vector3 GetCameraTargetPosition(float value) => On(cameraTargetSpline!, value);

    private static Vector3 On(KrSpline spline, float value) => spline.GetPoint(Math.Clamp(value, 0, 1) * spline.Length);
}
