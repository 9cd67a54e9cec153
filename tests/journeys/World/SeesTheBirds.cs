/*
 * Parks a machine beside a field, waits for the flock to come and settle, drives at it until it
 * rises, and waits until it sits again. Play follows the flock's state from one wait to the next,
 * so their order matters. DriveAt works the keys, while Middle and CountSeen measure the birds.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.TrafficSystem;

namespace Journeys;

/// <summary>Somebody stops beside a field: crows come down before him, rise when he drives at them, and settle further on.</summary>
public sealed class SeesTheBirds : Journey
{
    /// <summary>Beside the road over the fields of Alder Vale.</summary>
    private static readonly Vector2 field = new(-760, -820);

    /// <summary>Km/h at which one drives at a flock.</summary>
    private const float Approach = 14;

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        TakeTheSeat();
        HearTheFirstMission();
        PictureSettings.Apply(PictureLevel.Medium);
        Vector3 place = Layout.Shared.Ground.On(field) + new Vector3(0, 0.3f, 0);
        Spawn(KrMachine.MachineID.DROVIK_VX_Tractor, place, heading: 45);
        KrMachine machine = SitIn(KrMachine.MachineID.DROVIK_VX_Tractor);
        Pass(3);
        Boids flock = Scenes.FindAll<Boids>().Single();
        Until(() => flock.flock.ActiveSelf && flock.IsFlying, "birds come", 90);
        Until(() => Vector3.Distance(Middle(flock), flock.Home) < 25, "they are near", 40);
        Picture("come");
        // Only means something after the wait for flying birds above; a flock that hasn't come yet
        // might not be flying either.
        Until(() => !flock.IsFlying, "they sit", 40);
        Pass(1);
        Picture("sit");
        Console.WriteLine($"The flock sits {Vector3.Distance(flock.Home, machine.GetPosition()):0} m away.");
        // The division drops the rest: of 9 birds at least 5 must be in view here, and at least 4
        // after they rise.
        Check(CountSeen(flock) > flock.birds.Length / 2, "the player sees them");
        DriveAt(machine, flock);
        Picture("rise");
        Check(CountSeen(flock) > flock.birds.Length / 3, "the player sees them rise");
        Pass(1.5f);
        Picture("fly");
        Until(() => !flock.IsFlying, "they have settled again", 60);
        Picture("settled");
    }

    /// <summary>
    /// Returns with the machine nearly at rest and the keys released, so the flock is already some
    /// way into its flight.
    /// </summary>
    private void DriveAt(KrMachine machine, Boids flock)
    {
        // Goes on only while the birds sit; the check inside ends the journey if they still do
        // after 60 seconds.
        for (double end = Clock.UnscaledNow + 60; !flock.IsFlying; Step())
        {
            Check(Clock.UnscaledNow < end, "the birds rise");
            // How far the flock lies to the right in the machine's own frame. At 3 it holds D, at
            // -3 A, and between -1 and 1 neither, which keeps it from weaving.
            float right = machine.MainTransform!.ToLocalPoint(flock.Home).X;
            Hands.Hold(KeyCode.W, machine.AbsCurrentSpeed < Approach);
            Hands.Hold(KeyCode.D, right > 1);
            Hands.Hold(KeyCode.A, right < -1);
        }
        // Let go before braking, since a held key stays down until it is released.
        foreach (KeyCode key in (ReadOnlySpan<KeyCode>)[KeyCode.W, KeyCode.A, KeyCode.D]) Hands.Hold(key, false);
        Hands.Hold(KeyCode.S, true);
        Until(() => machine.AbsCurrentSpeed < 1, "the machine stands");
        Hands.Hold(KeyCode.S, false);
    }

    /// <summary>
    /// Needs at least one bird: with none, the division gives NaN and no distance to it would count
    /// as near.
    /// </summary>
    private static Vector3 Middle(Boids flock) =>
        flock.birds.Aggregate(Vector3.Zero, static (sum, bird) => sum + bird.Body.Position) / flock.birds.Length;

    /// <summary>
    /// With a radius of 0 only the middle of a bird counts, not a wing that reaches into view.
    /// </summary>
    private static int CountSeen(Boids flock) =>
        flock.birds.Count(static bird => KrCameraManager.Instance.CameraFrustum.IsSphereInFrustum(bird.Body.Position, 0));
}
