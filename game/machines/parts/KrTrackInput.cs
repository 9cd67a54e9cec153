using Kr.Sound;

namespace Kr.MachineSystem;

/// <summary>Brings the player's two track levers to a machine on tracks.</summary>
public partial class KrTrackInput : KrMachineComponent
{
    /// <summary>Names of the player's axes.</summary>
    public string leftTrackInput = "TrackLeft", rightTrackInput = "TrackRight";

    public KrTrackController? trackController;

    /// <summary>The levers now, from -1 to 1.</summary>
    public float LeftTrackValue { get; private set; }

    public float RightTrackValue { get; private set; }

    public override void InitComponent()
    {
        if (!trackController) trackController = Get<KrTrackController>();
    }

    public override void FixedUpdateComponent()
    {
        if (!machine.IsStarted || !trackController) return;
        KrInputBehaviour input = KrInputManager.WorldInput;
        float left = input.GetAxis(leftTrackInput);
        float right = input.GetAxis(rightTrackInput);
        if (left == 0 && right == 0)
        {
            left = input.GetAxis("Trigger Left");
            right = input.GetAxis("Trigger Right");
            // The camera has the bumpers while the player turns it.
            if (!KrCameraManager.CameraControllActive)
            {
                left = left - input.GetAxis("Bumper Left");
                right = right - input.GetAxis("Bumper Right");
            }
        }
        LeftTrackValue = left;
        RightTrackValue = right;
        trackController.leftInputValue = LeftTrackValue;
        trackController.rightInputValue = RightTrackValue;
        if ((left != 0 || right != 0) && KrSoundManager.Instance) KrSoundManager.Instance.ReportPlayerAction();
    }
}
