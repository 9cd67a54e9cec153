/*
 * Makes a main camera that is flown by hand; Create poses it, OnCreate takes the starting angles
 * from that pose, and OnFrame then turns and moves it.
 */
namespace Kr.Content.World.TestTrack;

/// <summary>A camera to look round with: W, A, S, D, Q and E move it, the right mouse button turns it, shift makes it fast.</summary>
public sealed class FreeCamera : Component, IFrameHook
{
    private float yaw, pitch;

    public static Camera Create(Vector3 eye, Vector3 target)
    {
        var holder = new SceneObject("Free camera") { Tag = "MainCamera" };
        holder.Transform.Position = eye;
        holder.Transform.LookAt(target);
        var camera = holder.Add<Camera>(c =>
        {
            c.FieldOfView = 45;
            c.Far = 12000;
        });
        // Added after LookAt, because OnCreate reads the pose.
        holder.Add<FreeCamera>();
        return camera;
    }

    protected override void OnCreate()
    {
        Vector3 euler = Transform.Euler;
        // Measured as a difference from 0, to suit the clamp around 0 in OnFrame.
        pitch = Turn.Difference(0, euler.X);
        yaw = euler.Y;
    }

    public void OnFrame()
    {
        if (Buttons.IsHeld(KeyCode.MouseRight))
        {
            yaw += Mouse.Delta.X * 0.2f;
            // Stopping short of 90 degrees keeps the view from tipping over.
            pitch = Math.Clamp(pitch - Mouse.Delta.Y * 0.2f, -89, 89);
            Transform.Rotation = Turn.Euler(pitch, yaw, 0);
        }
        float Axis(KeyCode forth, KeyCode back) => (Buttons.IsHeld(forth) ? 1 : 0) - (Buttons.IsHeld(back) ? 1 : 0);
        Vector3 way = new(Axis(KeyCode.D, KeyCode.A), Axis(KeyCode.E, KeyCode.Q), Axis(KeyCode.W, KeyCode.S));
        // `way` is not normalised, so flying along two axes at once is about 1.4 times as fast.
        if (way != Vector3.Zero) Transform.Translate(way * (Buttons.IsHeld(KeyCode.LeftShift) ? 40 : 8) * Clock.UnscaledDelta);
    }
}
