/*
 * Pours from a drum through an outlet into a form or a bucket, and checks that what one loses the
 * other gains. The constructor builds the machine with drum and outlet; a test then puts a target
 * at "below", lets some time pass so that the outlet can find it, and starts pouring by
 * TogglePouring or by the virtual action button. The drum holds one cubic metre, so its FillState
 * and its CurrentFillAmount are the same number here. Messages collects what the player is told,
 * and the tests look there for refusals and for a full target.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

/// <summary>A drum of one cubic metre on a post, whose outlet hangs over whatever the test puts below it.</summary>
public sealed class ConcreteOutletTests : PartsFixture
{
    private const int Message = -78;

    private static readonly Vector3 below = new(50, 10.2f, 50);

    private KrConcreteGathererComponent drum = null!;
    private KrConcretePouringComponent outlet = null!;

    public ConcreteOutletTests()
    {
        KrLayerManager.Instance.solidObjects = KrLayerManager.Mask(KrLayer.Default, KrLayer.PavingGround);
        Post(chassis =>
        {
            var holder = new SceneObject("drum", chassis);
            holder.Transform.LocalPosition = new(5, 4, 0);
            drum = holder.Add<KrConcreteGathererComponent>(static h =>
            {
                h.machineState = KrMachineState.Always;
                h.componentOrder = 50;
                h.maxFillAmount = 1;
            });
            var mouth = new SceneObject("outlet", chassis);
            mouth.Transform.SetLocalPose(new(0, 2, 0), Turn.Look(-Vector3.UnitY, Vector3.UnitZ));
            KrGrainEmitter grains = mouth.Add<KrGrainEmitter>(static g => g.box = new(0.5f, 0.5f, 0));
            outlet = mouth.Add<KrConcretePouringComponent>(o =>
            {
                o.machineState = KrMachineState.Function1;
                o.componentOrder = 51;
                o.componentParticleSystem = grains;
            });
            // Linked last, since the outlet exists only after the drum has been set up.
            drum.pouringComponent = outlet;
        });
        drum.FillState = 1;
        PressAction(); // the button remembers the frame in which another test released it, and that comes again
        // The press above may itself have been answered with a message, as nothing lies below the
        // outlet yet. Tests that expect exactly one message need an empty list.
        Messages.Clear();
    }

    private static KrConcreteLogicParent PutForm(float height)
    {
        var holder = new SceneObject("form");
        var meshes = new SceneObject("meshes", holder);
        meshes.Add<MeshRenderer>(static part => part.Mesh = Plate());
        KrConcreteLogicParent form = holder.Add<KrConcreteLogicParent>(f =>
        {
            f.formMeshes = meshes;
            f.localTargetHeight = height;
        });
        // The site stands at the world's origin, so the offset is the world position. The plate
        // measures one square metre, which makes the height of a form also its volume: 0.3 high
        // holds 0.3 cubic metres.
        form.InitConcrete(new SceneObject("site").Transform, below, Quaternion.Identity);
        return form;
    }

    /// <summary>It hung over the middle, where the player watches the concrete fall.</summary>
    [Fact]
    public void The_sign_of_the_progress_stands_at_the_far_corner()
    {
        KrConcreteLogicParent form = PutForm(0.2f);
        Vector3 machine = KrMachineManager.CurrentMachine!.GetPosition();
        float height = 0;
        // The order matters, as the sign keeps its side until the machine is clearly past the
        // middle. At -6 it goes to the left, stays there at -0.7 and 0.7, changes at 6, and stays
        // on the right when the form is back at -0.7.
        foreach (var (aside, side) in new[] { (-6, -1), (-0.7f, -1), (0.7f, -1), (6, 1), (-0.7f, 1) })
        {
            form.Transform.Position = machine + new Vector3(aside, 0, 6);
            // The height climbs from 0.02 to 0.1, below the 0.2 wanted, so the form is still
            // unfinished at each look.
            form.SetMeshToHeight(height += 0.02f);
            form.OnLateUpdate();
            // Measured from the middle of the surface, a corner of the plate is 0.5 away along
            // both axes.
            Vector3 sign = form.progressPosition - form.Get<MeshRenderer>()!.WorldBounds.Center;
            Assert.Equal(0.5f * side, sign.X, 0.01f);
            Assert.Equal(0.5f, sign.Z, 0.01f);
        }
    }

    /// <summary>A metre wide, round its origin.</summary>
    private static Mesh Plate()
    {
        const int Parts = 4;
        var vertices = new List<Vector3>();
        var corners = new List<int>();
        for (int z = 0; z <= Parts; z++)
            for (int x = 0; x <= Parts; x++)
            {
                int here = vertices.Count;
                vertices.Add(new Vector3(x, 0, z) / Parts - new Vector3(0.5f, 0, 0.5f));
                if (x < Parts && z < Parts)
                    corners.AddRange([here, here + Parts + 1, here + 1, here + 1, here + Parts + 1, here + Parts + 2]);
            }
        return new Mesh { Vertices = [.. vertices], Indices = [.. corners] };
    }

    /// <summary>
    /// An empty container with a collider for the outlet to hit, on a layer that the constructor
    /// put into the mask of solid objects.
    /// </summary>
    private static KrConcreteGathererComponent PutBucket(float volume)
    {
        var holder = new SceneObject("bucket") { Layer = (int)KrLayer.PavingGround };
        holder.Transform.Position = below;
        holder.Add<BoxCollider>(static box => box.Size = new(1, 0.2f, 1));
        return holder.Add<KrConcreteGathererComponent>(h =>
        {
            h.machineState = KrMachineState.Always;
            h.maxFillAmount = volume;
            h.isCargoGatherer = true;
        });
    }

    private void PourFor(float seconds)
    {
        // The outlet needs some frames to notice what lies below; toggled at once, it could
        // refuse.
        Seconds(0.1f);
        outlet.TogglePouring();
        Assert.True(outlet.IsPouring);
        Seconds(seconds);
    }

    /// <summary>
    /// A tap: two frames down and two up, so that both the press and the release are seen by a
    /// frame of their own.
    /// </summary>
    private static void PressAction()
    {
        KrInputManager.VirtualInput.PressButton(KrInputManager.InputData.BUTTON_A);
        Frames(2);
        KrInputManager.VirtualInput.ReleaseButton(KrInputManager.InputData.BUTTON_A);
        Frames(2);
    }

    [Fact]
    public void The_action_button_pours_over_a_form_and_ends_it()
    {
        PutForm(height: 0.3f);
        Seconds(0.2f);
        foreach (bool isPouring in new[] { true, false })
        {
            PressAction();
            Assert.Equal(isPouring, outlet.IsPouring);
        }
    }

    /// <summary>At the plant a press of any length fills the drum. Here it gave a little, and stopped.</summary>
    [Fact]
    public void A_firm_press_pours_until_the_next()
    {
        // This form would hold three times the drum's content, so it can't end the pouring by
        // being full; only the second press can. A press of 0.6 seconds still works as a switch,
        // while one of a whole second, in the next test, pours only as long as it lasts.
        PutForm(height: 3);
        Seconds(0.2f);
        foreach (bool isPouring in new[] { true, false })
        {
            KrInputManager.VirtualInput.PressButton(KrInputManager.InputData.BUTTON_A);
            Seconds(0.6f);
            KrInputManager.VirtualInput.ReleaseButton(KrInputManager.InputData.BUTTON_A);
            Seconds(0.5f);
            Assert.Equal(isPouring, outlet.IsPouring);
        }
    }

    /// <summary>Nothing came as long as the key was held, and what a tap had begun ended with the next long press.</summary>
    [Fact]
    public void Who_holds_the_action_button_pours_until_he_lets_go()
    {
        PutForm(height: 0.3f);
        Seconds(0.2f);
        KrInputManager.VirtualInput.PressButton(KrInputManager.InputData.BUTTON_A);
        Seconds(1);
        Assert.True(outlet.IsPouring);
        KrInputManager.VirtualInput.ReleaseButton(KrInputManager.InputData.BUTTON_A);
        Frames(2);
        Assert.False(outlet.IsPouring);
    }

    [Fact]
    public void A_form_gains_what_the_drum_loses_and_a_full_one_takes_nothing()
    {
        KrConcreteLogicParent form = PutForm(height: 0.3f);
        double before = drum.CurrentFillAmount;
        PourFor(1.5f);
        double lost = before - drum.CurrentFillAmount;
        // The upper bound lies just under the form's 0.3, so the comparison is made while there is
        // still room.
        Assert.InRange(lost, 0.05, 0.29);
        Assert.Equal(lost, form.State * form.CubicVolume, lost * 0.01);

        Seconds(8); // the last corners fill slowly, and nobody is told before nothing has been taken for a while
        Assert.Equal(1, form.State, 1e-3f);
        // The whole loss is the form's volume and no more, although the outlet stayed open over a
        // full form for a while.
        Assert.Equal(before - 0.3, drum.CurrentFillAmount, 0.003);
        Assert.Contains(Message, Messages);
    }

    /// <summary>A boom that is a little too low lays its hose into the boards. No concrete came then, and nobody was told.</summary>
    [Fact]
    public void An_outlet_that_lies_below_the_surface_fills_the_form_too()
    {
        KrConcreteLogicParent form = PutForm(height: 0.3f);
        // The ray's start takes the outlet's old place, and must do so before the outlet is moved.
        // The outlet then lies 0.2 below the form's origin, where a search from its own position
        // would begin under the surface.
        outlet.raycastTransform = new SceneObject("boom's tip").Transform;
        outlet.raycastTransform.Position = outlet.Transform.Position;
        outlet.Transform.Position = below - new Vector3(0, 0.2f, 0);
        PourFor(1.5f);
        Assert.InRange(form.State, 0.1f, 1);
        Assert.True(outlet.IsFillingForm);
    }

    [Fact]
    public void A_bucket_gains_what_the_drum_loses_and_a_full_one_takes_nothing()
    {
        KrConcreteGathererComponent bucket = PutBucket(0.5f);
        // The sum of both is what must stay the same, during the pouring and after the bucket is
        // full.
        double all = drum.CurrentFillAmount + bucket.CurrentFillAmount;
        PourFor(1.4f);
        Assert.InRange(bucket.FillState, 0.1f, 0.99f);
        Assert.Equal(all, drum.CurrentFillAmount + bucket.CurrentFillAmount, 1e-4);

        Seconds(3);
        // Exactly full, without a tolerance: the last portion is cut to the room that is left, and
        // the drum keeps the other half.
        Assert.Equal(1, bucket.FillState);
        Assert.Equal(all, drum.CurrentFillAmount + bucket.CurrentFillAmount, 1e-4);
        Assert.Contains(Message, Messages);
        Assert.True(outlet.LastWasGatherer);
    }

    [Fact]
    public void An_empty_drum_and_a_place_without_a_form_are_refused()
    {
        // First case: a form is there, but the drum is empty.
        drum.FillState = 0;
        PutForm(height: 0.3f);
        Seconds(0.1f);
        outlet.TogglePouring();
        Assert.False(outlet.IsPouring);
        Assert.Equal([Message], Messages);

        drum.FillState = 1;
        // Second case: the drum is full, but the outlet hangs 3 m aside, and the plate reaches
        // only 0.5 m from its middle.
        outlet.Transform.LocalPosition = new(3, 2, 0);
        Messages.Clear();
        Seconds(0.1f);
        outlet.TogglePouring();
        Assert.False(outlet.IsPouring);
        Assert.Equal([Message], Messages);
        Assert.Equal(1, drum.FillState);
    }

    [Fact]
    public void A_drum_that_runs_empty_closes_itself_and_leaves_nothing_over()
    {
        KrConcreteLogicParent form = PutForm(height: 3);
        // Far less than the 3 cubic metres that the form takes, so the drum is the one to end it.
        drum.CurrentFillAmount = 0.2;
        PourFor(4);
        Assert.False(outlet.IsPouring);
        // Exactly zero: a tiny rest would leave a drum that counts as filled. The form ends at
        // about 0.067 of its height.
        Assert.Equal(0, drum.FillState);
        Assert.Equal(0.2, form.State * form.CubicVolume, 0.002);
    }
}
