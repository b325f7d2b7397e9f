import { ChatId } from '../../../src/core/ids/chat-id';
import { hallPhoto, loadedBikePhoto, loadingBayChecklist, nightShiftVideo, trialOffer } from '../files/files.data';
import { ago, at, chat, document, email, meeting, picture, video } from './chat-row';

/** Three hundred messages from before and during the fair. Anna plans freight for Elmsund, and Ben runs the dispatch of a courier firm. */
export const annaAndBen = chat(ChatId.fromPairId('anna', 'ben'), [
  at(-12, '09:14')`
    ben: Hi Anna, Ben from Weserbote here. We talked at the webinar about kerbs.
    anna: I remember. You asked why our loading bays are always where nobody loads.
    ben: And you said “because they were drawn by people who park”. I have quoted that ever since.
    anna: Oh no.
    ben: With your name!
    anna: That explains two phone calls.
    ben: Are you coming to the Sample Expo?
    anna: Yes, all three days. Elmsund sends four of us. You?
    ben: Me and Milan, one of our riders. He knows more about kerbs than both of us.
    anna: Good, then we can finally talk about your trial.
    ben: That is exactly why I am writing. We would like to run eight bikes in your old town from next month on.
    anna: From a depot of your own, or from the market hall?
    ben: We have no depot there yet. That is question number one.
    anna: And question number two is probably the permit.
    ben: You know us.
    anna: Let me ask around in the building. I will write to you tomorrow.
    ben: Thank you 🙏
  `,
  at(-11, '16:02')`
    anna: So, I asked around.
    anna: The permit is the easy part. Bikes under 1.20 m may enter the old town at any hour.
    ben: Ours are 98 cm. With mirrors.
    anna: Why does a bike have mirrors?
    ben: Because Milan wants to see who is swearing behind him.
    anna: Fair enough.
    anna: The depot is the hard part. The market hall has two ramps, and Leila guards them like a dragon.
    ben: Leila Haddadi? Is she at the Expo as well?
    anna: She is. Bring her something from Bremen, and let her talk first.
    ben: Noted. What does she like?
    anna: Punctual people.
    ben: That I cannot buy at the station.
    anna: There is a second option, the old customs yard. Dry, locked at night, and 600 metres from the cathedral.
    ben: Power?
    anna: One socket.
    ben: One circuit or one socket?
    anna: One socket. With a sign that says “coffee machine only”.
    ben: We have started with less.
  `,
  at(-10, '08:41')`
    ben: Good morning. This is what we would bring.
    ben: ${picture(loadedBikePhoto, 'Eight of these. The box takes 180 kilos.')}
    anna: That is a pretty bike.
    ben: It is the one that we show to mayors. The others have scratches.
    anna: How long does the battery last with a full box?
    ben: Fifty kilometres on flat ground. How flat is Elmsund?
    anna: Everything is flat except the two streets where all the shops are.
    ben: Of course.
    anna: There is a service road behind them. Half the slope, twice the bins.
    ben: Can you mark it on a map for me?
    anna: It is in the new kerb plan already: https://elmsund.test/kerb-plan
    ben: Is that public?
    anna: Since last week. You are probably the third person to open it.
    ben: Bays that can be booked by the quarter of an hour. Who came up with that?
    anna: A baker. She said that she needs nine minutes and not a parking space.
    ben: I like her.
    anna: Everybody does. The council took four months, she took one sentence.
  `,
  at(-10, '13:20')`
    ben: Question from our planner: how do you count who stops where? Cameras?
    anna: No cameras. The data protection officer would have my head.
    ben: Ours too. We tried tubes across the road.
    anna: And?
    ben: The street sweeper ate them.
    anna: We had students with clipboards. They were very accurate until it rained.
    ben: Somebody should compare all that. Tubes, radar, students.
    anna: That sounds like a session.
    ben: At the Expo? The programme is closed.
    anna: Participants can propose meet-ups. If enough people join, it takes place.
    ben: How many are enough?
    anna: Three, I think.
    ben: So you, me and the street sweeper.
  `,
  at(-9, '18:55')`
    ben: Done. “Counting vans without cameras”, last afternoon, Winter Garden.
    anna: I saw it. “Students with clipboards” made it into the description!
    ben: You get a footnote.
    anna: I want a chair in the first row.
    ben: There are only rows of one. It is a round table.
    anna: Have you got slides?
    ben: I was hoping that nobody would ask.
    anna: Do it without. People are tired of slides on the third day.
    ben: Then I will bring the remains of the tube.
    anna: Now that is a slide.
  `,
  at(-8, '10:07')`
    anna: Do you have a minute? Procurement wants to know what the trial costs the city.
    ben: Nothing, apart from the yard and the socket.
    anna: They do not believe in nothing. Can you write that down for me, with a number behind it?
    ben: Sure. By when?
    anna: Ingrid collects everything on the day after tomorrow.
    ben: You get it tonight.
    anna: You are my favourite supplier.
    ben: I supply nothing yet.
    anna: That is why.
  `,
  at(-8, '21:36')`
    ben: ${email(
      'Trial in the old town of Elmsund: costs and duties',
      `Dear Ms Wintermoor,

as promised, here is our offer for the trial, which would last three months. The numbers for your colleagues are in the attachment, with a photo of one of our bikes.

*What we bring*
- eight cargo bikes, with insurance and service
- a container for parcels, three metres long
- two people on site from 6:00 to 20:00

*What we need from the city*
- the customs yard, or 60 square metres elsewhere
- one power connection with 16 amperes
- a contact who answers the phone

There is no charge for the city. The carriers pay us per parcel. If it goes on after that, we would rent the yard at the usual rate.

Kind regards
Ben Adeyami
Head of Dispatch, Weserbote Kurier`,
      [trialOffer, loadedBikePhoto],
    )}
    ben: I sent it to the address of this chat, so that you have it in one place.
    anna: “A contact who answers the phone”. Was that necessary?
    ben: You would not believe how often it is.
    anna: I would. I work there.
    anna: It reads well. I will pass it on first thing in the morning.
  `,
  at(-7, '09:30')`
    anna: Ingrid says thank you, and asks who is liable if a parcel falls into the canal.
    ben: Has that happened?
    anna: She asks that about everything.
    ben: We are. Up to 500 euros per parcel, and the canal keeps the rest.
    anna: I will leave out the second half.
    ben: Is she strict?
    anna: She is fair. She reads every page, and she remembers them.
    ben: So like Leila, with paper.
    anna: You will meet both. Please do not say that to either.
    ben: 🤐
  `,
  at(-7, '15:48')`
    ben: Our works council has a condition, by the way.
    anna: Let me guess. Toilets?
    ben: Toilets! How did you know?
    anna: Every depot plan I have seen forgets them.
    ben: Greta has a photo collection. It is not pretty.
    anna: The customs yard has one. It was renovated in the year when we won the football cup.
    ben: When was that?
    anna: You do not want to know.
    ben: Running water?
    anna: Running, yes. Warm, no.
    ben: Cold water is fine for a week. After that I need a boiler.
    anna: On the socket of the coffee machine?
    ben: We will have to talk about this socket.
  `,
  at(-6, '11:15')`
    anna: I found an electrician. He can lay a proper line in two weeks.
    ben: You are wonderful. What does he want?
    anna: 1,900 for the line, and a ride on the bike.
    ben: He can have two.
    anna: I can take the line from the budget for small repairs, if it stays in the yard afterwards.
    ben: It can stay for ever.
    anna: That is what I told him.
    ben: Then we only need the signature.
    anna: The deputy mayor signs the day after tomorrow, between a ribbon and a swimming pool.
    ben: Which one is he opening?
    anna: Both, I think.
  `,
  at(-6, '19:22')`
    ben: Have you read this? https://loading-bay.test/letters/night-market
    anna: Desmond’s letter! He stood at our ramps until five in the morning.
    ben: “Between three and four, nobody shouts, because everybody knows where the lorry goes.” That is how I want our yard to work.
    anna: Leila has printed it out and put it on her door.
    ben: Is it true that there is no written rule?
    anna: There was one. A trader used it to wrap fish.
    ben: Please let me use that in my session.
    anna: Only if you say that it was good fish.
  `,
  at(-5, '08:03')`
    ben: Morning. Bad news, one of the eight bikes has a broken frame.
    anna: Oh no. Is anybody hurt?
    ben: No, Milan noticed it in the yard. Hairline crack at the head tube.
    anna: Can it be repaired?
    ben: It goes to Mendhaven tonight. They come to us, which is the whole idea of them.
    anna: They are at the Expo as well, I saw them on the hall plan.
    ben: Booth C21. I owe them a coffee by now.
    anna: Then you start with seven?
    ben: With eight. Samuel from Rundelle lends us one until ours is back.
    anna: That is kind.
    ben: He says that every bike on the road is an advertisement for him. He is right.
  `,
  at(-5, '14:26')`
    anna: Here is the checklist that I mentioned. It is in German, so you have no excuse.
    anna: ${document(loadingBayChecklist, 'What a loading bay needs')}
    ben: Danke! Who wrote this?
    anna: Clara from Kerbside Studio. She runs the workshop on kerb plans, too.
    ben: Point seven: “Can the driver see the bay before he has passed it?”
    anna: You laugh. We had three that you could only see in the mirror.
    ben: I am not laughing, I am sending it to our drivers.
    ben: Point eleven is good as well.
    anna: The one with the bollard?
    ben: “Ask who has the key. Then ask who really has the key.”
    anna: In our case it is the florist.
  `,
  at(-4, '09:50')`
    ben: How are you getting to the fair?
    anna: By train, with the delegation. We arrive in the evening before it starts.
    ben: Shall I pick you up? I live ten minutes from the station.
    anna: We are four, with a model of a loading bay in a box.
    ben: How large is the box?
    anna: 1.20 by 80.
    ben: I will come with a cargo bike.
    anna: You are not serious.
    ben: I run a courier firm, Anna.
    anna: Then we arrive at 18:42, platform 9. Please wear something that I recognise.
    ben: I will be the one with the bike.
  `,
  at(-4, '17:31')`
    anna: The deputy mayor has signed! ✅
    ben: 🎉🎉🎉
    ben: Both of them? The ribbon and the pool?
    anna: And us, in between. He asked whether the bikes have a bell.
    ben: They have two.
    anna: He was very pleased with that.
    ben: So we start on the first?
    anna: On the first. The electrician comes the week before.
    ben: I am telling the team. Milan will want to move to Elmsund.
    anna: Tell him about the hill first.
  `,
  at(-3, '12:12')`
    ben: I am writing the plan for the first week. Can you read it when you have a moment?
    ben: ${`*First week in the old town*

# Monday: four bikes, only the shops on the square
# Tuesday: the same, with the second container
# Wednesday: eight bikes, and the service road behind the shops
# Thursday: we count, nobody changes anything
# Friday: breakfast with the traders, and their complaints

> Bikes under 1.20 m may enter the old town at any hour.

That is from your mail. Does _any hour_ include market days?`}
    anna: Good question. On market days the square is closed from 5:00 to 14:00, also for bikes.
    ben: So not Wednesday.
    anna: Wednesday and Saturday are market days. Take the Thursday.
    ben: Then we count on Friday, and the breakfast moves to Monday.
    anna: Traders do not come to breakfast on Mondays. They sleep.
    ben: When do they not sleep?
    anna: Tuesday, half past nine, with rolls from Lotte.
    anna: ${`And because you will be asked about it on your first day, here is how the square works. Before five it belongs to the market, and everybody with a stall may drive right up to it. From five to eight only those who are already there may stay, which is why they all come at ten to five. From eight to two nobody drives, whatever the sign on their van says, and the florist, who has the key to the bollard, has been asked not to lend it. After two it is cleaned, and that takes forty minutes if it is dry and an hour if it is not. So the first quarter of an hour in which you can really deliver to all the shops is at a quarter past three, and the traders know this and have put their coffee breaks there. Bring biscuits. I mean it: the two firms that bring biscuits have never had a complaint.`}
    ben: I should have you write this plan.
    anna: I do that all day. Yours has bikes in it, that is more fun.
  `,
  at(-2, '10:18')`
    ben: ${{ blurbType: 'SYS_PHONE_MISSED' }}
    anna: Sorry, I was in a meeting about meetings. What is it?
    ben: Nothing bad. Do you have the dimensions of the container site?
    anna: 7.40 by 8.10, but there is a drain in the middle that has to stay open.
    ben: A drain. Of course there is a drain.
    anna: Can I call you?
    ben: Any time.
    anna: ${{ blurbType: 'SYS_PHONE_ACCEPTED' }}
    ben: That was quicker than ten messages. We turn the container by ninety degrees, and everybody is happy.
    anna: Even the drain.
  `,
  at(-2, '16:05')`
    anna: We are on the train. With the box.
    ben: All four of you?
    anna: Ingrid has a seat of her own for her folders.
    ben: See you at 18:42!
    anna: 18:57 now. Signal failure.
    ben: The bike and I have time.
    anna: 19:10.
    ben: I am buying you pretzels.
    anna: Five, please. The conductor was very helpful with the box.
  `,
  at(-2, '22:21')`
    anna: Thank you for the lift. Ingrid says that it was the best transfer she has ever had.
    ben: She sat in the box!
    anna: She has asked me three times for the data sheet of the brakes.
    ben: Tell her that they hold. She has tried them herself.
    anna: Good night, and see you in the hall.
    ben: Good night! Get the badge before nine, then there is no queue.
  `,
  at(-1, '08:34')`
    ben: Badge: two minutes. Coffee: no end in sight.
    anna: I am at the other entrance. No queue at all, but also no coffee.
    ben: Trade?
    anna: Meet me under the big clock.
    ben: ${picture(hallPhoto, 'I am somewhere in this picture')}
    anna: Blue jacket, walking towards the yellow booth?
    ben: That is not me, but I like him.
    anna: I see you now. Turn around.
  `,
  at(-1, '10:22')`
    anna: What did you think of the keynote?
    ben: “The city is a warehouse”, and we are the ones who keep moving the shelves. I felt seen.
    anna: I liked the three things that he got wrong. Nobody ever shows those.
    ben: The second one was ours, too. We also thought that people want their parcels fast.
    anna: And what do they want?
    ben: To know when. Fast is second.
    anna: That goes straight into the kerb plan.
    ben: Are you going to the locker panel?
    anna: Yes, front row on the left. I am keeping a seat for you.
    ben: On my way, I only have to get past the tyre people.
  `,
  at(-1, '12:40')`
    ben: I met Leila.
    anna: And?
    ben: I was two minutes early.
    anna: Well done. What did she say?
    ben: That we can have ramp two from ten in the morning on, “if you are gone before I notice you”.
    anna: Ben, that is a love letter.
    ben: I thought so, too. So we have a yard and a ramp.
    anna: And a socket.
    ben: Two weeks ago I only had a webinar.
  `,
  at(-1, '14:08')`
    anna: Are you in the snow talk?
    ben: Last row. Wanda is great.
    anna: She cleared the way to the pharmacies before the one to the town hall.
    ben: And then had to explain it in the town hall.
    anna: I am taking notes for our winter. Do your bikes run in snow?
    ben: Up to ten centimetres. After that they are sledges.
    anna: How do you deliver then?
    ben: On foot, with carts. Trundlewick has one that follows you, have you seen it?
    anna: It followed Ingrid to the canteen.
    ben: I would have paid for a video of that.
    anna: She has asked for the data sheet.
  `,
  at(-1, '17:06')`
    ben: Samuel’s numbers were the best thing today. 600 bikes over five years, and not one nice picture.
    anna: The slides are online, I have just downloaded them.
    ben: A brake cable costs them more than all the batteries. I had no idea.
    anna: I wrote down his number for the winter months. Our people will not believe it.
    ben: Are you coming to the Winter Garden tonight?
    anna: For an hour. My feet have had enough.
    ben: Everything on the buffet came by bike or barge, I hear.
    anna: Then I will have whatever came by barge. It had more time.
  `,
  at(-1, '22:37')`
    anna: I am back at the hotel. That was a good day.
    ben: It was. I have eleven cards and no pen.
    anna: I have one pen, from seven different people.
    ben: Look what our night shift has just sent me.
    ben: ${video(nightShiftVideo, 'Loading for tomorrow, 22:15')}
    anna: How quiet that is!
    ben: New rollers on the cages. The neighbour upstairs has sent us a cake.
    anna: I want that for the customs yard. The rollers, and the neighbour.
    ben: Both can be arranged. Sleep well!
    anna: You too 🌙
  `,
  ago(190)`
    ben: Are you in the hall already?
    anna: Just through the gate. Did you sleep?
    ben: Five hours. Milan is doing a test ride with the deputy mayor of somewhere.
    anna: Ours, I am afraid. He wants to hear the second bell.
    ben: I have put our coffee at the loading dock into the calendar, so that it really happens this time.
    ben: ${meeting('PAIR_EVENT_INVITATION', 'meeting0')}
    anna: Gate 7? That is at the other end of the world.
    ben: That is why nobody will disturb us. I want to go through the contract with you before the others wake up.
    anna: I will look at my calendar as soon as I find a chair.
  `,
  ago(128)`
    anna: The Quayline people have a van that is 1.30 wide. Ten centimetres too much for the old town.
    ben: Did you tell them?
    anna: Vera said “for now”, and wrote something down.
    ben: I like Vera. She never says no, she only asks how many.
    anna: How many would you take?
    ben: Two, for the heavy things. Washing machines do not like bikes.
    anna: Then talk to her before the afternoon. She is showing the small one in the test yard.
    ben: Will do.
  `,
  ago(74)`
    ben: Talked to her. She lends us one for the first week.
    anna: Just like that?
    ben: I had to promise that Milan drives it. She has seen him reverse.
    anna: Everybody has seen Milan reverse.
    ben: He got applause!
    anna: So we have eight bikes, a van, a yard, a ramp, a line for the boiler, and a signature.
    ben: And a florist with a key.
    anna: What is missing?
    ben: Parcels. And a day on which somebody opens the yard for us.
    ben: ${meeting('PAIR_EVENT_INVITATION', 'meeting6', { isPoll: true })}
  `,
  ago(38)`
    anna: Do you have a seat for “Cold chains”? It is getting full.
    ben: Third row, on the right.
    ben: There is a place next to me, if you do not mind the van people.
    anna: Keep it, please. Two minutes!
    anna: Great seat, thank you. I will bring the coffee next time.
  `,
]);
