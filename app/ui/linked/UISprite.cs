namespace Corvelle;

/// <summary>Pictures of the interface that change with the flavour of the app, or with the universe that is open.</summary>
internal enum UISprite
{
    Container, Button_On, Button_Off, Button_Close, Button_MoreInfos, Button_Share, Button_Facebook, Button_Apple, Gradient_Horizontal,
    AiO_NavBar_Background, AiO_NavBar_TabButton_On, AiO_NavBar_TabButton_Off,
    AiO_Chapter_Progression_Locked, AiO_Chapter_Progression_Unlocked, AiO_Chapter_Progression_In_Progress,
    AiO_Chapter_Progression_Completed, AiO_Chapter_Progression_Completed_With_Collectibles,
    AiO_Common_TextField, AiO_Common_PopupContainer, AiO_Common_Toggle_On, AiO_Common_Toggle_Off,
    AiO_Common_Button, AiO_Common_Button_Empty, AiO_Common_Button_Main,
    AiO_Universe_Jewel_Choice, AiO_Universe_Jewel_Choice_Border, AiO_Universe_Jewel_Name, AiO_Universe_Jewel_Name_border,
    Aio_InGame_Toggle_On, Aio_InGame_Toggle_Off, Aio_InGame_Toggle_Container, AiO_Player_Jewel_Name, AiO_Player_Jewel_Name_Border,
}
