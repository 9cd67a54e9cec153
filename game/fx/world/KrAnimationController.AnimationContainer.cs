using Kr.VisualFx;

namespace Kr;

public sealed partial class KrAnimationController
{
    /// <summary>A thing and its way. At the end of the way it begins anew.</summary>
    public sealed class AnimationContainer
    {
        private const int Samples = 50;

        /// <summary>Metres round the thing's middle that must be in view.</summary>
        private const float Radius = 1;

        public KrSpline? path;
        public string resourcePath = "";

        /// <summary>What else moves on it, by the frame's time.</summary>
        public Action<SceneObject, float>? targetAnimation;

        /// <summary>Share of the way in 100 seconds.</summary>
        public float speed;
        [Unused] public float startValue;

        /// <summary>How much of the thing can be seen when its middle is out of the picture, in metres.</summary>
        public float radius = Radius;

        private SceneObject? targetObj;
        private bool splineSampled, blocked;

        public float currentValue { get; private set; }

        public bool isVisible { get; private set; }

        /// <summary>It neither moves nor shows; afterwards it begins at its start.</summary>
        public bool Blocked
        {
            get => blocked;
            set
            {
                blocked = value;
                Hide();
                if (!value) currentValue = startValue;
            }
        }

        public void InitAnimation()
        {
            SampleSpline(Samples);
            currentValue = startValue;
        }

        /// <summary>Tells whoever builds a world what is wrong with it.</summary>
        [Unused]
        public void Validate()
        {
            if (!path) Log.Error("No AnimationPath found.");
            else if (resourcePath.Length == 0) Log.Error("Given RessourcePath is empty.");
            else if (!Resources.Exists<Template>(resourcePath)) Log.Error($"Given RessourcePath is not valid: {resourcePath}");
        }

        public void UpdateAnimation(float deltaTime, KrCameraFrustum frustum)
        {
            if (blocked || !path || !LoadTarget()) return;
            // At night it travels on only while the player sees it. Then it rests, and he doesn't see it again until morning.
            if (!isVisible && KrVisualFxSystem.Instance.IsDayOrNight == KrVisualFxSystem.DayOrNight.Night) return;
            currentValue += speed * deltaTime * 0.01f;
            if (currentValue >= 1) currentValue--;
            else if (currentValue < 0) currentValue++;
            (Vector3 place, Vector3 way) = GetSplinePosition(currentValue);
            targetObj!.Transform.SetPose(place, Turn.Look(way));
            targetAnimation?.Invoke(targetObj, deltaTime);
            CheckVisible(frustum);
        }

        /// <summary>The thing is made when it is first needed; tells whether it is there.</summary>
        private bool LoadTarget()
        {
            if (targetObj) return true;
            if (!Resources.Exists<Template>(resourcePath)) return false;
            targetObj = Resources.Create(resourcePath, parent: path!.Object);
            if (targetObj) targetObj.SetActive(isVisible && !blocked);
            return targetObj;
        }

        /// <summary>It shows again when it is next seen.</summary>
        public void Hide()
        {
            isVisible = false;
            if (targetObj) targetObj.SetActive(false);
        }

        public void CheckVisible(KrCameraFrustum frustum)
        {
            if (!targetObj) return;
            bool isSeen = !blocked && frustum.IsSphereInFrustum(targetObj.Transform.Position, radius);
            if (isSeen != isVisible) targetObj.SetActive(isSeen);
            isVisible = isSeen;
        }

        public void SampleSpline(int pointCount)
        {
            if (!path) return;
            path.Parametrize(pointCount);
            splineSampled = true;
        }

        /// <summary>A place in the world and the way ahead, for a share of the way.</summary>
        public (Vector3 Position, Vector3 Tangent) GetSplinePosition(float value)
        {
            if (!splineSampled) SampleSpline(Samples);
            const float Step = 0.5f;
            float along = Math.Clamp(value, 0, 1) * path!.Length;
            Vector3 before = path.GetPoint(MathF.Max(0, along - Step)), after = path.GetPoint(MathF.Min(path.Length, along + Step));
            return (path.GetPoint(along), after - before);
        }
    }
}
