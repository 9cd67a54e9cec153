/*
 * Checks what a machine shows in and around its cab: the menu on the cockpit, the glass of the
 * windows and the shadow below the chassis. The tests register made-up resources, build a car or
 * tractor, switch the quality or the driver, and look at the renderers, materials and global
 * shader values that result. Quality, shader values and the thread setting are shared by the whole
 * process, so Dispose puts them back. Pictures load over several frames, and one test changes the
 * quality in the middle of that.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Shading;
using Kr.UI;
using Kr.VisualFx;
using static Kr.KrQualitySettings;

namespace Game.Tests;

/// <summary>What follows the picture's quality on a machine: the windows of its cab and the dark patch below it.</summary>
public sealed class MachinesGlassTests : MachinesFixture
{
    /// <summary>
    /// Read before the fixture and the tests change anything, so that Dispose can restore it.
    /// </summary>
    private readonly KrGraphicSettings before = CurrentSettings;

    public MachinesGlassTests() => MainThread.WaitsForWork = true; // pictures come from another thread

    public override void Dispose()
    {
        MainThread.WaitsForWork = false;
        // Done while the world still stands, since base.Dispose resets the game loop.
        ChangeQuality(before);
        ShaderGlobals.Values.Set(KrStandardShader.ShadowMatrixFront, Matrix4x4.Identity);
        ShaderGlobals.Values.Set(KrStandardShader.ShadowMatrixBack, Matrix4x4.Identity);
        base.Dispose();
    }

    [Fact]
    public void While_the_player_sits_inside_the_cockpit_opens_the_machines_menu()
    {
        Resources.Register("cockpit", static () =>
        {
            var cockpit = new SceneObject("cockpit") { Layer = (int)KrLayer.Cockpit };
            cockpit.Add<BoxCollider>(static dials => dials.IsTrigger = true);
            // The single entry is empty on purpose: the loader has to get along with a component
            // that is not there.
            cockpit.Add<KrMachineInteriorLoader>(static loader => loader.interiorComponents = [null!]);
            return cockpit;
        });
        KrVehicle car = Build<KrVehicle>(KrMachine.MachineID.KR_SUV, KrMachineDriveType.Wheel, static (_, chassis) =>
        {
            Add<KrMachineInteriorController>(chassis, "cab", KrMachineState.Drive, static cab => cab.interiorPath = "cockpit");
            Add<KrMachineContextMenu>(chassis, "menu", KrMachineState.Always);
        });
        KrMachineInteriorController cab = car.InteriorController.Single();
        // Other menus may have registered colliders already, so the test compares with this number
        // and not with 0.
        int outside = KrUIContextMenu.contextColliders.Count;
        cab.ActivateInterior();
        // The cockpit is made from its resource when the interior is activated, so its loader and
        // collider can be fetched only now.
        Collider dials = cab.GetInChildren<KrMachineInteriorLoader>()!.Get<Collider>()!;
        Assert.Same(car.ContextMenu, KrUIContextMenu.contextColliders[dials]);
        cab.DeactivateInterior();
        Assert.Equal(outside, KrUIContextMenu.contextColliders.Count);
        // The equal count alone could hide that another entry went and this one stayed.
        Assert.DoesNotContain(dials, KrUIContextMenu.contextColliders.Keys);
    }

    [Fact]
    public void Windows_mirror_the_cab_are_plain_or_left_out_as_the_quality_says()
    {
        string path = KrMachineInteriorGlassController.GetCubeMapPath(KrMachine.MachineID.KR_SUV, "");
        Assert.Equal("KrVehiclesInteriorCubeMap/KR_SUV_CubeMap", path);
        var inside = new Texture(1, 1, layers: 6, shape: TextureShape.Cube);
        // Registered under the path that the controller works out from the car's number, so it
        // loads this very picture.
        Resources.Register(path, () => inside);
        // Two materials of the same shader, so that the test can tell by identity which one the
        // window wears.
        Material usual = new("World"), glass = new("World");
        MeshRenderer window = new SceneObject("window").Add<MeshRenderer>(r => r.Material = usual);
        KrVehicle car = Build<KrVehicle>(KrMachine.MachineID.KR_SUV, KrMachineDriveType.Wheel, static (_, _) => { });
        var windows = new KrMachineInteriorGlassController
        {
            glassRenderer = [window], glassMaterial = glass, cubeMapShader = "Window/Mirror", basicShader = "Window/Plain",
        };
        windows.Init(car);

        ChangeQuality(KrGraphicSettings.High);
        windows.Activate();
        Assert.Equal(("Window/Mirror", glass), (glass.Shader, window.Material));
        // The cube map is loaded in the background and is on the material only after some frames.
        Frames(2);
        Assert.Same(inside, glass.Values.GetTexture(KrShaderIdCache._CubeMap));
        // Plain glass needs no picture, so the cube map must be taken off and not merely ignored
        // by the shader.
        ChangeQuality(KrGraphicSettings.Medium);
        Assert.Equal("Window/Plain", glass.Shader);
        Assert.Null(glass.Values.GetTexture(KrShaderIdCache._CubeMap));

        ChangeQuality(KrGraphicSettings.High);
        ChangeQuality(KrGraphicSettings.Low);                            // before the picture of the cab has come
        // Long enough for the loading begun under High to end. Its late result must not reach the
        // material, and at Low the window itself is hidden.
        Frames(30);
        Assert.False(window.Enabled);
        Assert.Null(glass.Values.GetTexture(KrShaderIdCache._CubeMap));
        windows.Deactivate();
        Assert.Equal((true, usual), (window.Enabled, window.Material));
        // After Deactivate the controller must no longer react to the quality, or it would put its
        // glass back on a window that it has given up.
        ChangeQuality(KrGraphicSettings.Medium);
        Assert.Same(usual, window.Material);
    }

    [Fact]
    public void A_machine_brings_its_dark_patch_along_while_it_is_driven_and_leaves_a_plane_where_it_is_parked()
    {
        KrVisualFxSystem picture = IdleManager.Add<KrVisualFxSystem>();
        KrVehicle tractor = Build<KrVehicle>(KrMachine.MachineID.KR_Tractor, KrMachineDriveType.Wheel, (_, chassis) =>
            Add<KrShadowPlaneComponent>(chassis, "shadow", KrMachineState.Active, static made =>
            {
                made.scale = new(2, 1, 6);
                made.Object.Add<MeshRenderer>();
            }));
        KrShadowPlaneComponent shadow = tractor.GetInChildren<KrShadowPlaneComponent>()!;
        MeshRenderer plane = shadow.Get<MeshRenderer>()!;
        tractor.data.mainFunction = KrMachineCategory.Coupling;
        Assert.True(plane.Enabled);
        // Something other than the identity, so that the check below proves that the matrix was
        // reset and not just left alone.
        ShaderGlobals.Values.Set(KrStandardShader.ShadowMatrixBack, Matrix4x4.CreateScale(2));

        Drive(tractor);
        Assert.False(plane.Enabled);
        shadow.UpdateComponent();                                        // an idle manager holds up the frames
        // The matrix maps the box around the machine to 0 to 1 on each side, so the machine's own
        // position must come out in the middle, at 0.5.
        Assert.Equal(new Vector3(0.5f, 0.5f, 0.5f), InBox(tractor.MainTransform!.Position), Near);
        Assert.Equal(Matrix4x4.Identity, ShaderGlobals.Values.GetMatrix(KrStandardShader.ShadowMatrixBack)); // it tows nothing
        // Rolled by 80 degrees the machine lies almost on its side, and a patch cast straight down
        // would make no sense.
        tractor.MainTransform.Rotation = Turn.Euler(0, 0, 80);
        shadow.UpdateComponent();
        // A point 0.1 m above the machine must land far outside the box. Written as "not less than
        // 10" so that a result that is not a number passes too.
        Assert.False(InBox(tractor.MainTransform.Position + Vector3.UnitY * 0.1f).Length() < 10);

        tractor.DeactivateMachine();
        Frames(1);
        Assert.True(plane.Enabled);
        // Without complex lighting the dark patch is not used, so the plane has to stay even while
        // the tractor is driven.
        picture.useComplexLighting = false;
        Drive(tractor);
        Assert.True(plane.Enabled);
        picture.Object.DestroyNow();
    }

    /// <summary>
    /// Passed to Assert.Equal as the comparer, because the matrix brings rounding errors with it.
    /// </summary>
    private static bool Near(Vector3 a, Vector3 b) => Vector3.Distance(a, b) < 0.01f;

    /// <summary>From 0 to 1 along each side of the box.</summary>
    private static Vector3 InBox(Vector3 place) =>
        Vector3.Transform(place, ShaderGlobals.Values.GetMatrix(KrStandardShader.ShadowMatrixFront));
}
