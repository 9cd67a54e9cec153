using Kr.Localization;

namespace Kr;

/// <summary>Sees the world from a fixed place on the machine.</summary>
public class KrCameraTargetStatic : KrCameraTarget
{
    public KrCameraTargetStatic() => cameraName = KrText.CameraTargetStatic;

    public override int GetOrder() => 3;

    public override void InitComponent() => isStatic = true;

    public override void UpdateCamera(float deltaTime) => Manager.ResetCameraPivotLocal();
}
