using System.Numerics;
using Kr.Engine;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

// Missions without their work.
public abstract partial class MissionJourney
{
    /// <summary>Missions that open this one, or its site, from the first on.</summary>
    protected static IEnumerable<string> Openers(string mission) => KrMissionManager.Instance.allMissionMetaDatas
        .Where(other => other.unlockedMissions.Contains(mission))
        .SelectMany(static other => Openers(other.missionID).Append(other.missionID));

    /// <summary>Skips the present part of the mission, and closes what is said about it.</summary>
    /// <param name="isOn">Whether that part still goes on.</param>
    /// <param name="part">Names it when it can't be skipped.</param>
    protected void SkipPart(Func<bool> isOn, string part)
    {
        Mission!.SkipCurrentSubmission();
        double end = Clock.UnscaledNow + 60;
        while (isOn())
        {
            Check(Clock.UnscaledNow < end, $"{part} can be skipped");
            DismissWindows(1);
        }
    }

    /// <summary>A picture without what lies on the screen.</summary>
    /// <param name="eye">From the middle of the site, to the right, up and away from the street.</param>
    protected void LookAtSite(string name, Transform site, Vector3 eye)
    {
        LookFrom(name, site.ToWorldPoint(eye), site.Position + new Vector3(0, 1, 0));
    }

    /// <summary>The same from anywhere. The game's camera goes on from where it was.</summary>
    protected void LookFrom(string name, Vector3 eye, Vector3 target)
    {
        Transform camera = Camera.Main!.Transform;
        Vector3 position = camera.Position;
        Quaternion rotation = camera.Rotation;
        KrUIManager.ShowHUD(false);
        camera.Position = eye;
        camera.LookAt(target);
        Picture(name);
        camera.SetPose(position, rotation);
        KrUIManager.ShowHUD(true);
    }
}
