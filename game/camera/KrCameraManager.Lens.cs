using System.Collections;
using Kr.MachineSystem;

namespace Kr;

// What the camera draws, its roll, and shaking it.
public partial class KrCameraManager
{
    /// <summary>Metres up to which the land is drawn, with hills on the horizon. Only details near by cost speed.</summary>
    private const float HorizonDistance = 12000;

    private const float LowestNearClipPlane = 0.2f, DefaultNearClipPlane = 0.3f;

    private static readonly FastRandom rnd = new();

    /// <summary>Metres up to which small details are drawn.</summary>
    public float detailFarClipPlane = 125;

    /// <summary>How fast the roll follows the steering, and how much steering counts as none.</summary>
    public float cameraRollLerpFactor = 10, deadZone = 0.05f;

    private bool cameraRollActive;
    private float cameraRollValue;
    private double shakeCameraTill;

    /// <summary>Distance of the near plane in metres: things nearer to the camera are cut away.</summary>
    public float NearClipPlane
    {
        get => mainCamera!.Near;
        set => mainCamera!.Near = KrQualitySettings.CurrentSettings == KrQualitySettings.KrGraphicSettings.Low
            ? DefaultNearClipPlane : MathF.Max(value, LowestNearClipPlane);
    }

    public void ResetNearClipPlane() => mainCamera!.Near = DefaultNearClipPlane;

    private void ResetLens()
    {
        mainCamera!.FieldOfView = CurrentTarget ? CurrentTarget.FieldOfView : 60;
        mainCamera.Far = HorizonDistance;
    }

    private void SetCameraCullingLayers() => mainCamera!.LayerDistances[(int)KrLayer.TransparentFX] = detailFarClipPlane;

    /// <summary>False when the camera is in that state already.</summary>
    public bool EnableMainCamera(bool enable)
    {
        if (mainCamera!.Enabled == enable) return false;
        foreach (Camera camera in mainCamera.Object.GetAllInChildren<Camera>(includeInactive: true)) camera.Enabled = enable;
        return true;
    }

    /// <summary>Smooth edges in the whole picture.</summary>
    [Unused] public void OnFXAA(bool enable) => PictureSettings.SmoothsEdges = enable;

    /// <summary>The player's choice: the view leans into curves.</summary>
    public void SetCameraRoll(bool active) => cameraRollActive = active;

    private void UpdateCameraRoll()
    {
        if (!KrInputManager.Instance || !KrInputManager.Instance.tiltInput) return;
        float tilt = KrInputManager.VirtualInput.GetAxis(KrInputManager.Instance.tiltInput.axisName);
        float strength = KrMath.InverseLerp(deadZone, 1, KrMath.InverseLerp(deadZone, 1, MathF.Abs(tilt)));
        cameraRollValue = KrGlide.Lerp(cameraRollValue, MathF.CopySign(strength, tilt), cameraRollLerpFactor * Clock.Delta);
    }

    private bool RollsWithMachine => cameraRollActive && CurrentMachineState == KrMachineState.Drive;

    /// <summary>Roll of the camera in degrees.</summary>
    private float Roll => RollsWithMachine ? -cameraRollValue * KrMachineManager.CurrentMachine!.MaxSteerInput : 0;

    /// <summary>Shakes the camera for up to 2 seconds.</summary>
    public void ShakeCamera(float amount, float duration)
    {
        if (duration <= 0) return;
        shakeCameraTill = Clock.UnscaledNow + Math.Clamp(duration, 0, 2);
        StartRoutine(Shake(Math.Clamp(amount, 0, 10)));
    }

    private IEnumerator Shake(float amount)
    {
        Transform view = mainCamera!.Transform;
        while (true)
        {
            yield return Wait.EndOfFrame;
            if (MapCameraActive || KrAdministration.VehicleHallActive) yield break; // they place the camera themselves
            bool isOver = Clock.UnscaledNow > shakeCameraTill;
            Vector3 goal = isOver ? Vector3.Zero : RandomPoint() * amount;
            view.LocalPosition = KrGlide.Lerp(view.LocalPosition, goal, Clock.UnscaledDelta * (isOver ? 1.5f : 0.76f));
            if (!isOver || view.LocalPosition.LengthSquared() > 1e-8f) continue;
            view.LocalPosition = Vector3.Zero;
            yield break;
        }
    }

    /// <summary>Somewhere in a ball of radius 1.</summary>
    private static Vector3 RandomPoint()
    {
        while (true)
        {
            var point = new Vector3(rnd.Between(-1, 1), rnd.Between(-1, 1), rnd.Between(-1, 1));
            if (point.LengthSquared() <= 1) return point;
        }
    }
}
