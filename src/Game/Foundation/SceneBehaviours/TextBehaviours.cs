using Engine.Interface;

namespace GameCore
{
    /// <summary>Names the scene that the player is in.</summary>
    public sealed class SceneNameText : Scenelet
    {
        protected override void OnStart() =>
            Self.Require<Text>().Value = World.Scenes.Active.Name.AddSpacesToSentence(preserveAcronyms: true);
    }

    /// <summary>Shows how many frames the game reaches in a second, smoothed.</summary>
    public sealed class FPSDisplayer : Scenelet
    {
        float deltaTime;
        Text textPro = null!;

        protected override void OnStart() => textPro = Self.Require<Text>();

        protected override void OnUpdate()
        {
            deltaTime += (World.Time.RealDelta - deltaTime) * 0.1f;
            textPro.Value = $"{1 / deltaTime:0.} fps ({deltaTime * 1000:0.0} ms)";
        }
    }
}

namespace GameCore.AdressableManagement
{
    /// <summary>Shows one hint after another.</summary>
    public sealed class ChangeInfoTexts : Scenelet
    {
        public required Text infoText;

        /// <summary>Keys of the text table, or plain texts.</summary>
        public required string[] infoStrings;

        /// <summary>How long each is shown; 0 until somebody asks for the next.</summary>
        public float SecondsEach;

        int counterText;

        protected override void OnStart()
        {
            if (SecondsEach > 0) StartRoutine(GoOn());
        }

        IEnumerator<Wait> GoOn()
        {
            while (true)
            {
                yield return Wait.RealSeconds(SecondsEach);
                ChangeInfoText();
            }
        }

        public void ChangeInfoText()
        {
            counterText = (counterText + 1) % infoStrings.Length;
            infoText.Key = infoStrings[counterText];
        }
    }
}

namespace _Scripts.GameCore.Editor
{
    /// <summary>Shows the text of a key, if it is one of those that it answers to.</summary>
    public sealed class TextChanger : Scenelet
    {
        public required Text replacedText;
        public required List<string> localizedKeys;

        /// <summary>It follows the language from then on.</summary>
        public void Setup(string key)
        {
            if (localizedKeys.Contains(key)) replacedText.Key = key;
        }
    }
}
