/*
 * Fills a boot-shaped form by three different machines and checks two cases in which nothing may
 * be poured or marked. Case picks one scenario per run, and Play listens to the game's windows
 * around it, so that told holds the messages the scenario checks. The scenarios share drum and
 * outlet, the pair that is pouring at the moment, and compare what leaves the drum with what Form
 * gains. Task, Form and Poured depend on the running mission: when the form is full the condition
 * goes, which ends the pouring loops and makes Form unusable.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using Slab = Kr.Content.Missions.Slab;

namespace Journeys;

/// <summary>
/// A slab is poured as a mission, by the player's controls only: over a mixer's chute, out of a pump's hose, and with a crane's bucket.
/// Each tries what can't work first.
/// </summary>
public sealed class PoursConcrete : CargoJourney
{
    private const string Trial = "Test_Pour_01";

    /// <summary>The middle of the boot's shaft and that of its toe.</summary>
    private static readonly Vector3 shaft = On(15.4f, -14), toe = On(17.3f, -15);

    /// <summary>
    /// Message texts since the last clearing, in order. Note adds to it while Play is subscribed,
    /// and CheckTold empties it, so an old message can't satisfy a later check.
    /// </summary>
    private readonly List<string> told = [];
    /// <summary>
    /// Drum and outlet of whatever pours now. Both must be set again after SaveAndLoad, since the
    /// machine is looked up anew then.
    /// </summary>
    private KrConcreteGathererComponent drum = null!;
    private KrConcretePouringComponent outlet = null!;

    public override bool IsLong => Case is "Pump" or "Bucket";

    public override IEnumerable<string> Cases => ["Chute", "Pump", "Bucket", "BehindASilo", "WrongMaterial"];

    private static KrConditionConcrete? Task
    {
        // Null when no mission runs, no part is active or the part asks for no concrete. The
        // pouring loops take this as the sign that the form is full.
        get
        {
            KrMission? mission = KrMissionManager.CurrentMission;
            KrSubmission? part = mission ? mission.ActiveSubmission : null;
            return part ? part.ActiveConditions.OfType<KrConditionConcrete>().FirstOrDefault() : null;
        }
    }

    /// <summary>
    /// Throws when Task is null or has more or fewer than one form, so callers ask for Task first
    /// wherever the form may already be full.
    /// </summary>
    private static KrConcreteLogicParent Form => Task!.Forms.Single();

    /// <summary>Cubic metres that lie in the form.</summary>
    private static double Poured => Form.State * Form.CubicVolume;

    protected override void Play()
    {
        TakeTheSeat();
        // The event is static and would keep calling this journey, so the scenario is followed by
        // taking the handler off again.
        KrUIWindowController.Requested += Note;
        switch (Case)
        {
            case "Chute": OverTheChute(); break;
            case "Pump": OutOfTheHose(); break;
            case "Bucket": WithTheBucket(); break;
            case "BehindASilo": BehindASilo(); break;
            default: WithSoil(); break;
        }
        KrUIWindowController.Requested -= Note;
    }

    private void Note(KrUIWindowData window)
    {
        if (window is KrUIMessageWindow.KrUIMessageWindowData message) told.Add(message.messageText);
    }

    /// <summary>The player was told this just now.</summary>
    private void CheckTold(KrText text)
    {
        // Only the beginning has to match, which lets a message go on after the known text.
        // Ordinal comparison keeps the language's sorting rules out of it.
        Check(told.Exists(message => message.StartsWith(text.Translate(), StringComparison.Ordinal)),
            $"the player is told \"{text.Translate()}\", not {string.Join(", ", told)}");
        told.Clear();
    }

    private void Accept()
    {
        Check(KrMissionManager.StartMission(Trial), "the mission is accepted");
        // Both are needed: the condition may exist while the game is still loading.
        Until(() => Task && !KrAdministration.GameLoading, "the form can be filled", 20);
        Pass(1);
    }

    private void Take(KrMachine machine)
    {
        drum = machine.GetInChildren<KrConcreteGathererComponent>()!;
        outlet = machine.GetInChildren<KrConcretePouringComponent>()!;
    }

    /// <summary>
    /// Tries the wrong place first, then the right place with an empty drum, and only then a full
    /// one. Each refusal must come with its own message. Half-way the game is saved and loaded, and
    /// Finish fills the rest.
    /// </summary>
    private void OverTheChute()
    {
        Accept();
        KrMachine mixer = Take(KrMachine.MachineID.Ostrin_T66_Mixer_8x6, On(15.4f, 4), 0);
        Take(mixer);
        var driver = new MixerDriver(mixer, Step);
        See("1 before");
        Choose(KrText.toggleConcretePouring);
        Check(!outlet.IsPouring, "nothing pours on the court");
        CheckTold(KrText.cantDoThatHere);
        See("2 not here");
        driver.SwingChute(0);
        // The end of the straightened chute as a point on the truck, with its height left out. Go
        // then brings this point, and not the truck's middle, 0.9 m beyond the middle of the
        // shaft.
        Vector3 end = mixer.MainTransform!.ToLocalPoint(driver.End);
        Check(driver.Go(shaft + new Vector3(0, 0, 0.9f), 0, end with { Y = 0 }), "the truck backs up to the form");
        Choose(KrText.toggleConcretePouring);
        Check(!outlet.IsPouring, "an empty drum pours nothing");
        CheckTold(KrText.containerEmpty);
        See("3 empty drum");

        drum.FillState = 1; // as a plant does
        Choose(KrText.toggleConcretePouring);
        Check(outlet.IsPouring, "the drum pours");
        // CheckBooks compares the loss since this reading with everything in the form, which holds
        // only because the form was empty until now.
        double before = drum.CurrentFillAmount;
        Pass(5);
        Picture("4 pours");
        PictureFrom(driver.End, new(4, 2.5f, -5), "5 fresh");
        CheckBooks(before);
        Choose(KrText.toggleConcretePouring);
        Pass(3);
        // After three seconds for the flow to end, two readings a second apart have to be exactly
        // equal: even a trickle would fail.
        before = drum.CurrentFillAmount;
        Pass(1);
        Check(before == drum.CurrentFillAmount, "the chute is closed");
        ComeBack();
        Take(KrMachineManager.CurrentMachine!);
        // The old driver steers the machine from before loading, so a new one is made for the
        // current machine.
        driver = new MixerDriver(KrMachineManager.CurrentMachine!, Step);
        Finish(driver);
    }

    private void CheckBooks(double before)
    {
        double lost = before - drum.CurrentFillAmount, gained = Poured;
        Console.WriteLine($"the drum lost {lost:0.000} m³, the form has {gained:0.000} of {Form.CubicVolume:0.000}");
        Check(lost > 0.3, "concrete has left the drum");
        // Allows one percent of the loss: if 2.000 m³ have left the drum, between 1.980 and 2.020
        // must lie in the form.
        Check(Math.Abs(lost - gained) < 0.01 * lost, $"{lost:0.000} m³ have left the drum, and {gained:0.000} lie in the form");
    }

    /// <summary>Half of the work is saved and taken up again.</summary>
    private void ComeBack()
    {
        float state = Form.State, left = drum.FillState;
        SaveAndLoad();
        Until(() => Task, "the mission goes on", 20);
        Take(KrMachineManager.CurrentMachine!);
        // The share is compared through Form, which needs the mission's condition, hence the wait
        // for Task above.
        CheckNear(state, Form.State, 1e-4f, "the share that is poured after coming back");
        CheckNear(left, drum.FillState, 1e-4f, "what the drum holds after coming back");
        Pass(1);
        See("6 came back");
    }

    /// <summary>The chute is folded out and swung about, until the whole boot is full.</summary>
    private void Finish(MixerDriver driver)
    {
        // Volume and content are read now, because Form can't be asked once the mission has taken
        // the full form away.
        double before = drum.CurrentFillAmount, had = Poured, volume = Form.CubicVolume;
        Choose(KrText.toggleConcretePouring);
        Check(outlet.IsPouring, "it pours again");
        float last = 0;
        for (int i = 0; i < 40 && Task; i++)
        {
            // Swings through 0, 13, 26 and 39 degrees in turn, to reach the toe as well as the
            // shaft.
            driver.SwingChute(i % 4 * 13, 4);
            Pass(1.5f);
            // Pass may have filled the form, so Task is asked again after it, not just at the head
            // of the loop.
            if (Task) last = Form.State;
            if (i == 2) Choose(KrText.toggleChuteExtension);
            if (Task && !outlet.IsPouring) Choose(KrText.toggleConcretePouring); // beside the form it stops
            if (i == 5) See("7 long chute");
            Console.WriteLine($"{i}: form {last:0.00}, drum {drum.CurrentFillAmount:0.00} m³");
        }
        Check(!Task, $"the form is full, not {last:0.00}");
        Check(!outlet.IsPouring, "the truck stops by itself");
        // With a volume of 3 m³ of which 1 was there already, at most 2.05 may leave the drum.
        Check(before - drum.CurrentFillAmount < volume - had + 0.05, "no more is gone than the form takes");
        Pass(0.5f);
        See("8 done");
        PictureFrom(shaft, new(6, 4, -6), "9 set");
    }

    /// <summary>
    /// The pump has to stand on its legs, then unfold, and only then may it pour. Afterwards the
    /// way back is tried too: fold the boom, then drive.
    /// </summary>
    private void OutOfTheHose()
    {
        Accept();
        KrMachine pump = Take(KrMachine.MachineID.BR_KR_ConcretePump, On(6, -13), 0);
        Take(pump);
        drum.FillState = 1;
        See("1 on the road");
        Tap(KeyCode.Tab);
        Until(() => pump.currentMachineState == KrMachineState.Function1 && pump.isStabilized, "the pump stands on its legs", 30);
        Pass(2);
        See("2 stands");
        // Emptied so that the count of one below means the answer to this very attempt.
        told.Clear();
        ChooseByKeys(KrText.toggleConcretePouring);
        Check(!outlet.IsPouring && told.Count == 1, "nothing comes out of a folded boom, and the player is told why");
        See("3 unfold first");
        var driver = new PumpDriver(pump, Step);
        driver.Unfold(shaft);
        Picture("4 unfolded");
        PictureFrom(pump.GetInChildren<KrSplineMesh>()!.Transform.ToWorldPoint(new(0, 0, 6.6f)), new(-1.8f, 0.9f, 1.2f), "4 joint");
        driver.GoOver(shaft);
        See("5 over the form");
        double before = drum.CurrentFillAmount;
        ChooseByKeys(KrText.toggleConcretePouring);
        Check(outlet.IsPouring, "the pump works");
        Pass(9);
        See("6 pours");
        CheckBooks(before);
        for (int i = 0; i < 12 && Task; i++)
        {
            // Goes back and forth between toe and shaft, so that both parts of the boot are served
            // from above.
            driver.GoOver(i % 2 == 0 ? toe : shaft, 10);
            Pass(3);
            // A missing Task means a full form, printed as 1, since Form would throw.
            Console.WriteLine($"{i}: form {(Task ? Form.State : 1):0.00}, drum {drum.CurrentFillAmount:0.00} m³");
        }
        Check(!Task && !outlet.IsPouring, "the form is full and the pump has stopped");
        See("7 done");
        // The boom is folded only after the mission has ended and its windows are closed.
        Until(() => !KrMissionManager.CurrentMission, "the mission has ended", 20);
        DismissWindows();
        ChooseByKeys(KrText.foldBoom);
        // The boom gets 25 seconds to fold before Tab asks the pump to drive again.
        Pass(25);
        See("8 folded");
        Tap(KeyCode.Tab);
        Until(() => pump.currentMachineState == KrMachineState.Drive, "the pump drives on", 30);
        Pass(4);
        See("9 drives on");
    }

    private void WithTheBucket()
    {
        Accept();
        KrMachine crane = Take(KrMachine.MachineID.BR_S10_TowerCrane, On(6, -14), 0);
        KrCargoObject bucket = Place("ConcreteBucket01", On(8, -4));
        var driver = new TowerCraneDriver(crane, Step);
        Check(driver.TakeUp(bucket), "the hook takes the bucket");
        // The bucket is lifted well above the form before the crane swings it across.
        driver.Hoist(shaft.Y + 5.5f);
        // These belong to the bucket on the hook and not to the crane, so Take can't find them and
        // they are set by hand.
        drum = bucket.ConcreteGathererComponent!;
        outlet = bucket.ConcretePouringComponent!;
        driver.GoOver(shaft);
        ChooseByKeys(KrText.toggleConcretePouring);
        Check(!outlet.IsPouring, "an empty bucket pours nothing");
        CheckTold(KrText.containerEmpty);
        See("1 empty bucket");
        for (int i = 0; i < 3 && Task; i++)
        {
            drum.FillState = 1; // as a mixer does
            // Three loads at most: shaft, toe, shaft.
            driver.GoOver(i == 1 ? toe : shaft);
            // Later buckets find concrete in the form already, so the gain is counted from here
            // and CheckBooks would not do.
            double before = drum.CurrentFillAmount, had = Poured;
            ChooseByKeys(KrText.toggleConcretePouring);
            Check(outlet.IsPouring, "the bucket pours");
            Pass(3);
            if (i == 0) See("2 pours");
            Pass(7);
            double lost = before - drum.CurrentFillAmount;
            Console.WriteLine($"bucket {i}: lost {lost:0.000} m³; form {(Task ? Form.State : 1):0.00}");
            if (Task) CheckNear((float)lost, (float)(Poured - had), (float)lost * 0.01f, "what the form gained");
            // The same command opens and closes. Left open, the bucket would be shut by the next
            // round's command instead of opened.
            if (outlet.IsPouring) ChooseByKeys(KrText.toggleConcretePouring);
        }
        Check(!Task, "the form is full");
        See("3 done");
    }

    /// <summary>The mark below a bucket was seen through the silo before it, as if the bucket hung over the boards on top.</summary>
    private void BehindASilo()
    {
        const float Height = 4, Before = 3.5f;
        KrMachine crane = Take(KrMachine.MachineID.BR_S10_TowerCrane, On(6, -14), 0);
        KrCargoObject bucket = Place("ConcreteBucket01", On(8, -4));
        var driver = new TowerCraneDriver(crane, Step);
        Check(driver.TakeUp(bucket), "the hook takes the bucket");
        // Twice the silo's height, so the bucket hangs above the silo that is put up later.
        driver.Hoist(Yard.Middle.Y + 2 * Height);
        Pass(4);
        Vector3 mark = bucket.Transform.Position with { Y = Yard.Middle.Y };
        Check(ShareOfMark(mark, "1 in sight") > 0.05f, "the ground is marked below the bucket");

        KrConcreteLogicParent silo = Slab.Box(Height, default, 3, 3).Build().GetInChildren<KrConcreteLogicParent>()!;
        // Stands between the mark and the camera of ShareOfMark, which is 9 m back and 6 m up.
        // After 3.5 m the line of sight is 6 × 3.5 / 9, about 2.3 m high, so a silo of 4 m hides
        // the mark.
        silo.Transform.Position = mark - new Vector3(0, 0, Before);
        silo.ShowFinalState(true);
        // Exactly zero is possible because both pictures are taken from the same place and differ
        // only by the mark.
        Check(ShareOfMark(mark, "2 behind the silo") == 0, "nothing is marked on the silo before it");
    }

    /// <summary>How much the mark below a load changes the middle of the picture.</summary>
    private float ShareOfMark(Vector3 at, string name)
    {
        Vector3 from = new(0, 6, -9);
        Shot marked = PictureFrom(at, from, name);
        Mesh? mesh = KrCargoManager.hookIndicatorMeshClear;
        // Without its mesh the mark isn't drawn. One step runs after taking the mesh away and
        // another after giving it back, so a frame passes with each change.
        KrCargoManager.hookIndicatorMeshClear = null;
        Step();
        Shot bare = PictureFrom(at, from, name + ", bare");
        KrCargoManager.hookIndicatorMeshClear = mesh;
        Step();
        // Only the middle counts, 8 percent of the width and 14 of the height, where the camera
        // looks straight at the mark.
        return marked.Changed(bare, marked.Part(0.46f, 0.43f, 0.54f, 0.57f));
    }

    /// <summary>A truck tips soil over the boards: it keeps it, and the driver is told.</summary>
    private void WithSoil()
    {
        Accept();
        KrMachine truck = Take(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, On(15.4f, 2), 0);
        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        bed.FillState = 0.6f;
        Pass(1);
        double before = bed.CurrentFillAmount;
        var driver = new YardDriver(truck, Step);
        // The point 5.6 m behind the truck's origin is brought over the form, 1.4 m beyond the
        // middle of the shaft.
        Check(driver.Go(shaft + new Vector3(0, 0, 1.4f), 0, new(0, 0, -5.6f)), "the truck backs up to the form");
        // Messages from the drive don't count, only those that come while the bed tips.
        told.Clear();
        Hold(KeyCode.UpArrow, 9);
        Picture("tips");
        Pass(4);
        CheckTold(KrText.cantUnloadHere);
        Check(Form.State == 0, "the form is as empty as before");
        CheckNear((float)before, (float)bed.CurrentFillAmount, 0.01f, "the soil in the bed");
    }

    /// <summary>A picture of a place in the world. The player's view stays as it is.</summary>
    private Shot PictureFrom(Vector3 at, Vector3 from, string name)
    {
        // "from" is an offset in the world's axes and not a position. The camera's pose is kept
        // and put back after the picture, so the following steps see the player's view.
        Transform camera = Camera.Main!.Transform;
        Vector3 place = camera.Position;
        Quaternion turn = camera.Rotation;
        camera.Position = at + from;
        camera.LookAt(at);
        Shot shot = Picture(name);
        camera.SetPose(place, turn);
        return shot;
    }
}
