using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// A mixer, which the hints lead from the street to the bucket.
public sealed partial class LiftsAsTold
{
    /// <summary>From where "Jump there" leaves the truck, lengthwise on the street, until the ring is full.</summary>
    private void FillByMixer()
    {
        const int MostBuckets = 3;
        KrMachine.MachineID crane = SetUpCrane();
        Task<KrConditionDeliverObjects>()!.SkipCondition(null);
        KrConditionConcrete ring = AwaitRing();
        KrMachine mixer = Spawn(Ostrin_T66_Mixer_8x6, OnSite(-40, -60) + Vector3.UnitY / 10, Inwards);
        SitIn(mixer.data.machineID);
        GoToTheSiteAtOnce();
        for (int i = 1; ring.State == KrMissionConditionState.Active; i++)
        {
            Check(i <= MostBuckets, $"{MostBuckets} buckets fill the ring, not {ring.Progress:0%} of it");
            if (i > 1) SetDownTheBucket();
            SitIn(mixer.data.machineID);
            FillBucket(mixer);
            PourBucket(crane, ring);
        }
    }

    private void GoToTheSiteAtOnce()
    {
        KrLocation site = Mission!.location!;
        QuickTravel.Go(site, QuickTravel.CostTo(site));
        Step();
        Until(static () => !KrAdministration.GameLoading, "the truck is at the site", LoadingTime);
        Pass(1);
        LookFromAbove("arrived");
    }

    private void SetDownTheBucket() => ObeyUntil("empty bucket", static () => Says(Words, KrText.Bucket_mixer),
        static () => $"at {Mission!.Transform.ToLocalPoint(ConcreteBucket.Transform.Position):0}");

    private static bool SendsTruck(string words) => Says(words, KrText.Hint_chuteAtRear) || Says(words, KrText.Hint_chuteTooFar)
        || Says(words, KrText.Bucket_swingChute);

    /// <summary>
    /// Turns, drives on or backs up into the frame before the bucket, until he reads something else. Nobody backs up to what lies beside
    /// him, so he drives past it first.
    /// </summary>
    private void Manoeuvre(string words)
    {
        const float Past = 9, Askew = 50, Far = 40;
        KrMachine truck = KrMachineManager.CurrentMachine!;
        var driver = new MixerDriver(truck, Step);
        Vector3[] corners = PaintedFrame;
        Vector3 tail = (corners[0] + corners[1]) / 2, nose = (corners[2] + corners[3]) / 2;
        Transform main = truck.MainTransform!;
        BoxCollider box = truck.machineTrigger!;
        Vector3 rear = new(0, 0, box.Center.Z - box.Size.Z / 2);
        float heading = Degrees((nose - tail).OnMap()), askew = MathF.Abs(KrMovementComponent.WrapAngle(heading - main.Euler.Y));
        if (Says(words, KrText.Hint_chuteAtRear)) driver.TurnTo(heading);
        else if (Says(words, KrText.Hint_chuteTooFar)) DriveOn(static () => false);
        else if (askew > Askew && !IsPast()) DriveOn(IsPast);
        else driver.Go(tail, heading, rear, isOver: HasNews);
        Pass(Moment);

        void DriveOn(Func<bool> isFar) =>
            driver.Go(main.Position + main.Forward * Far, main.Euler.Y, isOver: () => isFar() || HasNews());
        bool HasNews() => Words != words;
        bool IsPast() => main.ToLocalPoint(nose).Z < rear.Z - Past;
    }

    /// <summary>Its corners on the ground, those beside the bucket first.</summary>
    private static Vector3[] PaintedFrame
    {
        get
        {
            const int Corners = 4, EachLine = 4;
            MeshRenderer? paint = Scenes.FindAll<MeshRenderer>().FirstOrDefault(static lines => lines.Object.Name == "Lines"
                && lines.Transform.Parent == null && lines.Mesh!.Vertices.Length == Corners * EachLine);
            Check(paint, "he sees where the truck shall stand");
            return [.. Enumerable.Range(0, Corners).Select(i => paint!.Transform.ToWorldPoint(paint.Mesh!.Vertices[i * EachLine]))
                .OrderBy(static corner => KrUtil.Distance2d(corner, ConcreteBucket.Transform.Position))];
        }
    }
}
