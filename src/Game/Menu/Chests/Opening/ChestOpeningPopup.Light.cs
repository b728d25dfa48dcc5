using Engine.Interface;
using Engine.Sound;
using VelnorHttpService.Velnor.CardService.Dto;
using Vibration;

namespace GameCore.UI;

/// <summary>What one sees and hears around the things: the rarer a card, the more of it, and the longer the dark before.</summary>
public sealed partial class ChestOpeningPopup
{
    void Hop()
    {
        if (step != Step.Waiting) return;
        AudioManager.Play(UISounds.Instance?.GetChestHopSound(), 0.5f);
        strokes.Color = Color.White;
        strokes.FadeTo(0, 0.55f, Ease.InCubic).RealTime();
    }

    /// <summary>Light and gold fly up, and the chest makes room for what comes.</summary>
    void Burst()
    {
        setup.Run(() => setup.Height, GivingHeight, 0.4f, height => setup.Height = height, Ease.InOutQuad)
            .Run(1, GivingSize, 0.4f, size => setup.Size = size, Ease.InOutQuad).RealTime();
        glitter.Burst(46, 2300);
        glitter.Origin = default;
        beam.Active = true;
        beam.FadeGroupTo(1, 0.3f).Delay(0.25f).RealTime();
        page.ShakePlace(new(10, 10), 0.25f, 40).RealTime();
    }

    /// <summary>The light goes, and something is about to come.</summary>
    void HoldBreath(int rarity)
    {
        Light(StageSky.Violet, 0.42f, 0.1f);
        sky.Run(sky.Darkness, 0.62f, 0.3f, dark => sky.Darkness = dark).RealTime();
        glitter.PerSecond = 0;
        AudioManager.Play(rarity == (int)CardRarityType.Epic ? UISounds.Instance?.GetCardEpicRiseSound() : UISounds.Instance?.GetCardLegendaryRiseSound());
    }

    /// <summary>One sees which card it is.</summary>
    void Reveal()
    {
        if (shown.Card is not { } card) return;
        var rarity = shown.Rarity;
        sky.Self.KillTweens();
        sky.Darkness = 0;
        sky.Turn(StageSky.Rarities[rarity], isSudden: rarity >= (int)CardRarityType.Epic);
        Light(StageSky.Rarities[rarity], 0.42f, 0.26f + 0.03f * rarity);
        (glitter.Colors, glitter.PerSecond) = ([Color.White, .. StageSky.Rarities[rarity][..2], "#FFE866"], 4 + 4 * rarity);
        glitter.Burst(10 + 16 * rarity, 1500 + 250 * rarity);
        title.Value = CardFaces.NameOf(card);
        title.Self.Active = true;
        title.Self.LocalScale = new(0.6f);
        title.Self.ScaleTo(1, 0.22f, Ease.OutBack).RealTime();
        cardSlider.SetCardAmaount(After(shown), (int)shown.Amount);
        AudioManager.Play(SoundOf(rarity));
        if (rarity < (int)CardRarityType.Epic) return;
        page.ShakePlace(new(8 * (rarity - 1), 8 * (rarity - 1)), 0.35f, 40).RealTime();
        flash.Color = Color.White.Fade(0.2f * rarity);
        flash.FadeTo(0, 0.4f, Ease.OutQuad).RealTime();
        VibrationManager.TriggerHaptic(VibrationType.Heavy);
    }

    static AudioClip? SoundOf(int rarity) => (CardRarityType)rarity switch
    {
        CardRarityType.Common or CardRarityType.Uncommon => UISounds.Instance?.GetCardShinySound(),
        CardRarityType.Rare => UISounds.Instance?.GetCardRareSound(),
        CardRarityType.Epic => UISounds.Instance?.GetCardEpicSound(),
        _ => UISounds.Instance?.GetCardLegendarySound(),
    };

    /// <summary>Where the light comes from, as a share of the page from above, and how strong its rays are.</summary>
    void Light(Color[] colors, float from, float rays)
    {
        sky.Turn(colors);
        sky.Run(sky.Height, (0.5f - from) * 1920, 0.3f, height => sky.Height = height, Ease.OutQuad).RealTime();
        sky.Rays = rays;
    }
}
