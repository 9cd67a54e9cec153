/*
 * Sets models of a fleet on the jump points of a site and pictures them from the left and from the
 * right. Play loads the world, chooses the quality and places the models, and Look then sets
 * camera, sun and fog for each picture. These are only models made by Models.Create, so no machine
 * has to be spawned or driven.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Engine;
using Kr.VisualFx;

namespace Journeys;

/// <summary>A company's machines where the game puts them down for a site: beside the street, with the entrance free.</summary>
public class ShowsWaitingMachines : WorldViews
{
    private static readonly string[] fleet = ["Dunmar_E34_Excavator", "DROVIK_VS_D31_DumperCrane", "Ostrin_Z80_Dozer",
        "DROVIK_VS_C90_ConcreteMixer", "BR_M60_MobileCrane", "Ostrin_B43_Backhoe"];

    public override IEnumerable<string> Cases => ["EVO1_Residential_002", "EVO1_Land_001", "EVO1_Residential_001", "EVO2_Gatekeeper",
        "EVO2_Residential_001", "EVO3_Gatekeeper_003_01", "EVO3_HighRise_001", "EVO3_Residential_001", "EVO4_Gatekeeper"];

    protected override void Play()
    {
        LoadWorld();
        KrQualitySettings.ChangeQuality(KrQualitySettings.KrGraphicSettings.High);
        PictureSettings.Apply(QualityOr(PictureLevel.Showcase));
        Parcel site = Layout.Shared[Case];
        var cast = new SceneObject("Fleet");
        // Zip ends with the shorter list: a site with four jump points gets the first four models,
        // and points beyond the sixth stay empty.
        foreach (var (model, place) in fleet.Zip(WorldPlaces.JumpPoints(site)))
        {
            const float ToMiddle = 6; // from the rear end
            // The jump point marks the rear end, so the model is moved 6 forwards along the
            // point's own direction, and 0.1 down.
            Models.Create(model, cast)!.Transform.SetPose(place.LocalToWorld(new(0, -0.1f, ToMiddle)), place.rotation);
        }
        Look(site, new(-60, 15, -13), new(0, 0, -11), "left");
        Look(site, new(60, 15, -13), new(0, 0, -11), "right");
    }

    /// <summary>Places as seen from the street: to the right, up, and inwards.</summary>
    private void Look(Parcel site, Vector3 eye, Vector3 target, string name)
    {
        Camera camera = Camera.Main!;
        camera.Transform.Position = site.At(eye.X, eye.Z).At(site.Level + eye.Y);
        camera.Transform.LookAt(site.At(target.X, target.Z).At(site.Level + target.Y));
        camera.FieldOfView = 62;
        camera.Near = 0.3f;
        Scenes.FindAll<SunLight>().Single().Transform.LocalRotation = Turn.Euler(40, 40, 0);
        ShaderGlobals.Values.Set("KR_FOGDENSITY", 0.00045f);
        LoadRound(site.FromMiddle(0));
        Steps(40);
        Picture(name);
    }
}
