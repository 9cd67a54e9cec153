using Kr.UI;

namespace Kr;

// Others borrow the camera for a while: missions, locations, menus.
public partial class KrCameraManager
{
    private const float LookAtFieldOfView = 55, DegreesPerSecond = 25, LookAtSpeed = 5;

    private Action<float>? cameraUpdateActionBackup;
    private float fovBackup = 60;
    private bool externCameraActionActive, externCameraActionUnscaled, waitForNextActionActive;
    private Quaternion lookAtLerpRot = Quaternion.Identity;

    /// <summary>Calls an action each frame instead. False while another has the camera and has announced no successor.</summary>
    public bool SetCameraAction(Action<float> newAction, bool hideUI, bool unscaledDeltaTime, bool isCinematic)
    {
        if (externCameraActionActive && !waitForNextActionActive)
        {
            Log.Warning("Swaping CameraAction is not allowed while other swap is still active");
            return false;
        }
        if (isCinematic)
        {
            KrAdministration.CinematicActive = true;
            KrUIWindowController.CloseQuickSelection();
        }
        if (hideUI) FadeHUD(visible: false);
        externCameraActionUnscaled = unscaledDeltaTime;
        externCameraActionActive = true;
        if (!waitForNextActionActive)
        {
            cameraUpdateActionBackup = cameraUpdateAction;
            fovBackup = mainCamera!.FieldOfView;
        }
        waitForNextActionActive = false;
        cameraUpdateAction = newAction;
        return true;
    }

    /// <summary>An action has ended, and the one that it announced has not come yet.</summary>
    internal bool AwaitsAction => waitForNextActionActive;

    /// <summary>The film that has the camera now.</summary>
    private IFilm? Film => externCameraActionActive ? cameraUpdateAction?.Target as IFilm : null;

    /// <summary>A film runs that the player may end.</summary>
    public static bool IsFilmRunning => Instance && Instance.Film.IsAlive() && !KrAdministration.GameLoading;

    /// <summary>Whoever has seen enough goes on. False when no film runs.</summary>
    public static bool SkipFilm()
    {
        if (!IsFilmRunning) return false;
        Instance.Film!.Skip();
        return true;
    }

    /// <summary>Gives the camera back, or announces that another action will take it over.</summary>
    public void ResetCameraAction(bool waitForNextAction)
    {
        waitForNextActionActive = waitForNextAction;
        if (waitForNextAction) return;
        externCameraActionActive = externCameraActionUnscaled = false;
        FadeHUD(visible: true);
        if (cameraUpdateActionBackup is not null)
        {
            cameraUpdateAction = cameraUpdateActionBackup;
            cameraUpdateActionBackup = null;
            mainCamera!.FieldOfView = fovBackup;
        }
        if (cameraUpdateAction is null)
        {
            Log.Error("CameraAction Reset failed. Using MachineTarget as fallback. This should not happen!");
            cameraUpdateAction = UpdateMachineTarget;
        }
        KrAdministration.CinematicActive = false;
    }

    private static void FadeHUD(bool visible)
    {
        if (KrUIHUDController.Instance) KrUIHUDController.Instance.FadeHUD(visible, instant: false);
    }

    /// <summary>How much of a scripted move is done after a time, 0 to 1.</summary>
    public static float GetSplineValue(KrCameraMovementSmoothType type, float time, float length)
    {
        float t = length > 0 ? Math.Clamp(time / length, 0, 1) : 1;
        return type switch
        {
            KrCameraMovementSmoothType.SmoothStep => KrMath.SmoothStep(t),
            KrCameraMovementSmoothType.SmootherStep => KrMath.SmootherStep(t),
            KrCameraMovementSmoothType.EaseInOutQuad => KrMath.EaseInOutQuad(t),
            KrCameraMovementSmoothType.EaseInOutCubic => KrMath.EaseInOutCubic(t),
            KrCameraMovementSmoothType.EaseInOutSine => KrMath.EaseInOutSine(t),
            KrCameraMovementSmoothType.EaseOutSine => KrMath.EaseOutSine(t),
            _ => t,
        };
    }

    /// <summary>Looks at what the player has chosen among the things nearby.</summary>
    public void HighlightViewCameraSetActive(bool value)
    {
        if (value) SetCameraAction(UpdateHighlightView, hideUI: false, unscaledDeltaTime: true, isCinematic: false);
        else ResetCameraAction(waitForNextAction: false);
    }

    private void UpdateHighlightView(float deltaTime)
    {
        ApproachLookAtFieldOfView();
        if (KrInputManager.Instance) cameraPivot!.LookAt(KrInputManager.Instance.HighlightTargetPos);
    }

    /// <summary>Turns to a place and rests there. With a wall right before it, the camera rests where it looks already.</summary>
    public void LookAtCameraSetActive(bool value, Vector3 position)
    {
        if (!value)
        {
            lookAtLerpRot = Quaternion.Identity;
            ResetCameraAction(waitForNextAction: false);
            return;
        }
        Vector3 way = position - cameraPivot!.Position;
        bool isWalledIn = Physics.Linecast(
            cameraPivot.Position, cameraPivot.Position + way / 2, out _, KrLayerManager.CameraPositionCollision, TriggerQuery.Ignore);
        lookAtLerpRot = isWalledIn ? cameraPivot.Rotation : Turn.Look(way);
        SetCameraAction(UpdateLookAtCamera, hideUI: false, unscaledDeltaTime: true, isCinematic: false);
    }

    private void UpdateLookAtCamera(float deltaTime)
    {
        ApproachLookAtFieldOfView();
        cameraPivot!.Rotation = lookAtLerpRot = KrGlide.Lerp(lookAtLerpRot, cameraPivot.Rotation, LookAtSpeed * deltaTime);
    }

    private void ApproachLookAtFieldOfView()
    {
        float now = mainCamera!.FieldOfView, step = DegreesPerSecond * Clock.Delta;
        mainCamera.FieldOfView = now + Math.Clamp(LookAtFieldOfView - now, -step, step);
    }

    /// <summary>Turns the machine's view towards a place that is not fully in the picture.</summary>
    public void LookAtPosition(Vector3 position)
    {
        if (!CurrentTarget || !CurrentTarget.AllowLookAt || CameraFrustum.IsSphereCompletelyInFrustum(position, 0.3f)) return;
        Vector3 to = position - CurrentTarget.Transform.Position;
        TargetLookAngle = Turn.Wrap(MathF.Atan2(to.X, to.Z) * (180 / MathF.PI));
    }
}
