/*
 * Moves a hook after its target with a damped pull that builds up from call to call, then draws it
 * home and tilts it towards the side it hangs off. UpdateComponent takes one such step through
 * swingToTarget, and LerpToTarget repeats it until position and rotation both fit. State changes
 * and resets move the hook between its first parent and the target, and put it back in the pose
 * that InitComponent stored.
 */
using System.Collections;

namespace Kr.MachineSystem;

/// <summary>Lets a crane's hook swing behind the point that it hangs from. Its numbers count in frames, not in seconds.</summary>
public sealed class KrSwingComponent : KrMachineComponent
{
    private const float Pull = 0.2f, Response = 0.1f, Damping = 0.99f;

    /// <summary>What the hook hangs from.</summary>
    public Transform target = null!;

    /// <summary>How fast the hook returns, by the height of the target on its parent.</summary>
    public Curve heightImpact = new();

    /// <summary>Degrees by which the hook tilts, by its distance from the target.</summary>
    public Curve rotationImpact = new();

    public bool swingActive = true;

    /// <summary>Shown while the hook is stowed.</summary>
    [Unused] public MeshRenderer? hookMounting;

    /// <summary>
    /// Gathered pull, which can carry the hook past the target and back; ReturnToStart clears it.
    /// </summary>
    private Vector3 forceVector;
    private Transform? hookParentTransform;

    public Vector3 StartLocalPosition { get; set; }

    public Quaternion StartLocalRotation { get; set; }

    private bool IsStationary => machine.MachineType == KrMachineType.Stationary;

    public override void InitComponent()
    {
        // This pose is relative to the parent stored below, so the hook must be back under that
        // parent before ReturnToStart is called.
        StartLocalPosition = Transform.LocalPosition;
        StartLocalRotation = Transform.LocalRotation;
        hookParentTransform = Transform.Parent;
    }

    public override void UpdateComponent() => swingToTarget(1);

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        SetMountingActive(!IsStateActive);
        if (!IsStationary && IsStateActive) Transform.SetParent(hookParentTransform);
        if (IsStateActive) return;
        if (newState == KrMachineState.Drive)
        {
            Transform.SetParent(hookParentTransform);
            ReturnToStart();
        }
        // The hook of a stationary machine is not hung under the target and stays with its first
        // parent.
        if (!IsStationary) Transform.SetParent(target);
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        if (setType != ResetObjectType.ResetFunction) SetMountingActive(true);
        Transform.SetParent(hookParentTransform);
        ReturnToStart();
        // ResetFunction leaves the mounting as it is and hangs the hook under the target again;
        // other kinds show the mounting and leave the hook under its first parent.
        if (setType == ResetObjectType.ResetFunction && !IsStationary) Transform.SetParent(target);
    }

    private void ReturnToStart()
    {
        forceVector = Vector3.Zero;
        Transform.SetLocalPose(StartLocalPosition, StartLocalRotation);
    }

    public void SetMountingActive(bool value)
    {
        if (hookMounting) hookMounting.Enabled = value;
    }

    public void SetToTargetPosition() => Transform.Position = target.Position;

    /// <summary>One frame of swinging.</summary>
    public void swingToTarget(float speed)
    {
        // Only the position jumps to the target; the rotation and forceVector stay as they were.
        if (!swingActive)
        {
            SetToTargetPosition();
            return;
        }
        Vector3 goal = target.Position, position = Transform.Position;
        // A hook 1 unit off gains 0.2 of force and, at 0.02 s a frame, moves 0.0004 in the first
        // call. Pull and Damping count once per call, whatever the frame time.
        forceVector += (goal - position) * Pull;
        position += forceVector * (Clock.Delta * Response);
        forceVector *= Damping;
        // The height is taken straight from the target, so the hook swings only sideways.
        position.Y = goal.Y;
        // The speed affects this return and the turning below, not the swing itself. A curve value
        // of 2 at 0.02 s and speed 1 gives 0.04, so 4% of the remaining distance is closed.
        float share = Math.Clamp(heightImpact.Evaluate(target.LocalPosition.Y) * Clock.Delta * speed, 0, 1);
        Quaternion rotation = Quaternion.Slerp(Transform.Rotation, target.Rotation, Math.Clamp(Clock.Delta * 0.8f * speed, 0, 1));
        Transform.SetPose(Vector3.Lerp(position, goal, share), rotation);
        Tilt();
    }

    private void Tilt()
    {
        float distance = Vector3.Distance(Transform.Position, target.Position);
        if (distance < 0.001f) return;
        float tilt = rotationImpact.Evaluate(distance), side = Transform.ToLocalPoint(target.Position).X;
        Vector3 euler = Transform.LocalEuler;
        // Within 0.07 to either side the angle is kept, so the tilt does not flip near the middle.
        // A curve value of 10 gives -10 for a target at 0.1 and 10 for one at -0.1.
        if (MathF.Abs(side) > 0.07f) euler.Z = side < 0 ? Math.Clamp(tilt, 0, 100) : Math.Clamp(-tilt, -100, 0);
        Transform.LocalRotation = Quaternion.Slerp(Transform.LocalRotation, Turn.Euler(euler), Math.Clamp(2 * Clock.Delta, 0, 1));
    }

    /// <summary>Swings until the hook hangs still under its target.</summary>
    [Unused]
    public IEnumerator LerpToTarget(float speed)
    {
        while (!Transform.Position.AlmostEquals(target.Position, 0.05f) || !Transform.Rotation.AlmostEquals(target.Rotation, 0.05f))
        {
            swingToTarget(speed);
            yield return null;
        }
    }

    /// <summary>
    /// Colliders on inactive children are set as well, so they already match when such a child is
    /// shown.
    /// </summary>
    [Unused]
    public void ToggleCollider(bool flag)
    {
        foreach (Collider collider in Object.GetAllInChildren<Collider>(includeInactive: true)) collider.Enabled = flag;
    }
}
